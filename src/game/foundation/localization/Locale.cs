namespace localization;

/// <summary>The languages of the game. Texts that are written side by side stand in this order.</summary>
public enum Locale { Indonesia, English }
