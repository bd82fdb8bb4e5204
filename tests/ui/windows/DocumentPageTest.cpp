/*
 * Checks two ways to turn HTML into text: one strips the tags and keeps most spacing, the other
 * lays out a document with bold parts and paragraphs.
 */
#include "ui/windows/DocumentPage.h"

#include "gtest/gtest.h"

TEST(DocumentPage, LeavesOnlyTheTextOfAPage)
{
    // A line break with the indentation after it is dropped before a tag, so "One\n   <b>two</b>"
    // gives "Onetwo", but a break inside text and a single space before a tag stay.
    struct {
        const char* Html;
        const char* Text;
    } cases[] = {
        {"<p>One  two</p>\n  <p>&amp; three</p>", "One  two& three"},
        {"One<br />two<BR/>three", "One\ntwo\nthree"},
        {"One\n   <b>two</b>", "Onetwo"},
        {"One\ntwo <i>three", "One\ntwo three"},
    };
    for (const auto& [html, text] : cases)
        EXPECT_EQ(UISystem::HtmlToPlainText(html), text) << html;
}

TEST(DocumentPage, KeepsTextBoldPartsAndLineBreaks)
{
    // Runs of blanks shrink to one and vanish beside a Chinese character, paragraphs are parted by
    // an empty line, and a decoded "<" is left out.
    struct {
        const char* Html;
        const char* Text;
    } cases[] = {
        {"<html><body>\n <p> 隐私权 </p>\n </body></html>", "隐私权"},
        {"<body>甲<br/>乙</body>", "甲\n乙"},
        {"<body>\n<p><strong>One  two</strong></p>\n\n<p>and\t<i>three</i>, 四 five</p></body>",
         "<b>One two</b>\n\nand three,四five"},
        {"<body><strong>甲</strong>&#20057;&lt;</body>", "<b>甲</b>乙"},
        {"<head><title>x</title></head><body><div>\n\n</div></body>", ""},
        {"", ""},
    };
    for (const auto& [html, text] : cases)
        EXPECT_EQ(UISystem::ReadDocument(html), text) << html;
}
