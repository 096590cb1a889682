namespace online;

/// <summary>What a download holds: the name of its folder on the server.</summary>
public enum BundleKind { None, AudioBundle, SpriteBundle, LocalizationBundle }
