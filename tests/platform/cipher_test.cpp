#include "platform/cipher.h"

#include <fstream>

#include "platform/settings.h"
#include "support/paths.h"

TEST(Cipher, EncryptsAsTheServerExpects) {
  settings::set("cipher.key", "0123456789abcdef0123456789abcdef");
  EXPECT_EQ(Cipher::hex(Cipher::AES_CBC_ENCRYPY("three kingdoms!!")),
            "d4a9322dc94474718c718c613d7c77bdddfccda899a2c1dd2d1500a335b23460");
}

TEST(Cipher, DecryptsWhatItEncrypted) {
  std::string plain;
  for (size_t size = 0; size <= 64; plain += static_cast<char>(size++ * 8)) {
    const std::string encrypted = Cipher::AES_CBC_ENCRYPY(plain);
    EXPECT_EQ(encrypted.size(), (size / 16 + 1) * 16);
    EXPECT_EQ(Cipher::AES_CBC_DECRYPY(encrypted), plain);
  }
}

TEST(Cipher, LeavesOutABrokenLastBlock) {
  const std::string plain(48, 'x'), encrypted = Cipher::AES_CBC_ENCRYPY(plain);
  EXPECT_EQ(Cipher::AES_CBC_DECRYPY(encrypted.substr(0, 32)), plain.substr(0, 16));
  EXPECT_EQ(Cipher::AES_CBC_DECRYPY(encrypted.substr(0, 37)), plain.substr(0, 32));
  EXPECT_EQ(Cipher::AES_CBC_DECRYPY({}), "");
}

TEST(Cipher, DigestsMatchThePublishedVectors) {
  EXPECT_EQ(Cipher::getMD5String({}), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Cipher::getMD5String("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Cipher::hex(Cipher::hmacSha1("Jefe", "what do ya want for nothing?")),
            "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
  EXPECT_EQ(Cipher::hex(Cipher::hmacSha1("", "")), "fbdb1d1b18aa6c08324b7d64b71fb76370690e1d");
  EXPECT_EQ(Cipher::base64("fooba"), "Zm9vYmE=");
}

TEST(Cipher, DigestsAFileOfManyBlocks) {
  const std::string path = paths::scratch() + "million";
  EXPECT_EQ(Cipher::md5OfFile(path), "");
  std::ofstream(path) << std::string(1'000'000, 'a');
  EXPECT_EQ(Cipher::md5OfFile(path), "7707d6ae4e027c70eea2a935c2296f21");
}

TEST(Cipher, MessagesCarryARisingNumberAndTheDigest) {
  for (const std::string number : {"02000000", "03000000", "04000000"})
    EXPECT_EQ(Cipher::hex(Cipher::AES_CBC_DECRYPY(Cipher::getEncodeMsg("abc"))),
              number + "900150983cd24fb0d6963f7d28e17f72" + "616263");
}
