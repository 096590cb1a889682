namespace userInterface;

/// <summary>What a button sounds like when it is clicked.</summary>
public enum ButtonSound { None, Success, Error, Open, Close, OpenInventory, CloseInventory }
