namespace core;

/// <summary>A system that knows who plays. The first one that starts is believed.</summary>
public interface IUserIdProvider
{
    string UserId { get; }
}
