namespace LastOrders;

/// <summary>The languages in the order of the text table's columns.</summary>
public enum LanguageSetting { English, French, German, Spanish_MX, Japanese, Korean, Count }
