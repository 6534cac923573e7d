#include <gtest/gtest.h>

#include "platform/base/Md5.h"
#include "platform/base/Utf8.h"
#include "platform/net/OpenAddress.h"

using namespace platform;

TEST(Text, ChangesItsCaseByTheLanguage) {
  struct Case {
    const char *locale, *text, *upper, *lower;
  };
  for (auto [locale, text, upper, lower] :
       {Case{"en", "Diği Ægir straße", "DIĞI ÆGIR STRASSE", "diği ægir straße"},
        {"tr_TR", "Istanbul iyi", "ISTANBUL İYİ", "ıstanbul iyi"},
        {"el", "Καλημέρα Ϋ", "ΚΑΛΗΜΕΡΑ Ϋ", "καλημέρα ϋ"},
        {"ru", "Привет, Ёж", "ПРИВЕТ, ЁЖ", "привет, ёж"},
        {"", "a\xFF😀", "A\uFFFD😀", "a\uFFFD😀"}}) {
    EXPECT_EQ(upperCase(text, locale), upper);
    EXPECT_EQ(lowerCase(text, locale), lower);
  }
}

TEST(Text, HasThePublishedDigests) {
  EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
  EXPECT_EQ(md5("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
            "57edf4a22be3c955ac49da2e2107b67a");
}

TEST(Text, OnlyHarmlessAddressesLeaveTheGame) {
  EXPECT_EQ(*outsideAddress("mailto:us@example.org", Value::map({{"subject", "Ada's & Zoë"}})),
            "mailto:us@example.org?subject=Ada%27s%20%26%20Zo%C3%AB");
  EXPECT_EQ(*outsideAddress("HTTPS://example.org/a?b=1#c", Value::map({{"d", 2}})),
            "HTTPS://example.org/a?b=1&d=2#c");
  for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "http", "", "-x", "/usr/bin/x",
                              "http://a b", "http://a\n"})
    EXPECT_FALSE(outsideAddress(address)) << address;
}
