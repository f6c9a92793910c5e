-- Hands the start-up tables and the texts to the game. The game runs this file again before every call.
--
-- A table's module returns its root, each record being {tag, {name, value, ...}, child, child, ...}.
-- A text module returns {key, text, colour or false, key, text, ...}.

XmlManager = XmlManager or {updates = {}}

local game = CallCppInterface
local inClientFolder = {CastleText = true, CastleMap = true, MainCityDialogConfig = true, Text = true, PreText = true}

local function take(module)
  local data = require(module)
  package.loaded[module] = nil -- the game keeps its own copy
  return data
end

-- A downloaded module that is missing or broken leaves the packaged one in use.
local function load(name)
  local module = (inClientFolder[name] and XmlManager.clientFolder or XmlManager.rulesFolder) .. "/" .. name
  if XmlManager.updates["Update/" .. module] then
    local ok, data = pcall(take, "Update/" .. module)
    if ok and type(data) == "table" then return data end
    game:game_log("the update of " .. name .. " is unusable")
  end
  return take(module)
end

local function build(bridge, record, depth)
  bridge:createXmlData(record[1], depth)
  local attributes, add = record[2], bridge.addXmlData
  for i = 1, #attributes, 2 do
    add(bridge, attributes[i], attributes[i + 1], depth)
  end
  for i = 3, #record do
    build(bridge, record[i], depth + 1)
  end
end

local function identOf(attributes)
  for i = 1, #attributes, 2 do
    if attributes[i] == "ident" then return tonumber(attributes[i + 1]) end
  end
end

function initTableData(clientFolder, rulesFolder)
  XmlManager.clientFolder, XmlManager.rulesFolder = clientFolder, rulesFolder
end

function addTableData(...)
  for _, module in ipairs({...}) do
    XmlManager.updates[module] = true
  end
end

function getLuaTableToCppData(name)
  local bridge = game:getInterface()
  bridge:initCallCreateXmlData()
  build(bridge, load(name), 0)
end

function getGeneralConfig()
  local generals, set = load("General"), game.setGeneralConfig
  for g = 3, #generals do
    local attributes = generals[g][2]
    local ident = identOf(attributes)
    for i = 1, #attributes, 2 do
      set(game, ident, attributes[i], attributes[i + 1])
    end
  end
end

function getGameStrs(name)
  local texts = load(name)
  for i = 1, #texts, 3 do
    game:setGameString(texts[i], texts[i + 1])
    if texts[i + 2] then game:setGameStringColor(texts[i], texts[i + 2]) end
  end
end

getGamePreStrs = getGameStrs
