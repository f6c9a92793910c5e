#pragma once

namespace management {

// The silver that the next levy is expected to bring.
double expectedLevyIncome();

}  // namespace management
