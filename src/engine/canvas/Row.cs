namespace engine;

/// <summary>Lays its children side by side.</summary>
public class Row() : Stack(along: 0);
