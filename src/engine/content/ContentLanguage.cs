namespace engine;

/// <summary>How the files of one kind are written when they are no JSON.</summary>
internal sealed record ContentLanguage(string Ending, Func<string, object> Create, Action<object, ContentScript> Read);
