namespace LastOrders.Tests;

public sealed class PauseTests
{
    [Theory]
    [InlineData("de", "LANG=de_DE.UTF-8")]
    [InlineData("fr", "LANG=de_DE.UTF-8", "LC_ALL=fr_CA")]
    [InlineData("ja", "LANG=en_US.UTF-8", "LANGUAGE=ja:en")]
    [InlineData("en", "LANG=C.UTF-8", "LANGUAGE=ja")]
    [InlineData("en")]
    [InlineData("ko", "LANG=", "LC_MESSAGES=ko_KR@x")]
    public void TheSystemsLanguageIsFound(string expected, params string[] variables) =>
        Assert.Equal(expected,
            SystemLanguage.From(name => variables.FirstOrDefault(v => v.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..]));
}
