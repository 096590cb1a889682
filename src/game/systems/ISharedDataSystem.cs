namespace core;

/// <summary>A system that also keeps what belongs to the player and not to one of her games.</summary>
public interface ISharedDataSystem
{
    object? SaveShared() => null;
    void LoadShared(string data) { }
}
