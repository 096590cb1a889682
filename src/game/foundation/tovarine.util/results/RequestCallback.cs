namespace tovarine.util;

/// <summary>Takes the answer to a request. When it failed there is no value, and the message says why.</summary>
public delegate void RequestCallback<in T>(T? value, bool success, string message);
