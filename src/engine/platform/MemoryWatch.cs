namespace engine;

/// <summary>Detects when the computer runs out of memory.</summary>
internal sealed class MemoryWatch
{
    private int _lastCollectionCount;
    private bool _isScarce;

    /// <summary>Returns true once each time that memory becomes scarce. Call in every frame.</summary>
    public bool DetectShortage()
    {
        // The runtime updates these numbers only during a garbage collection.
        int collectionCount = GC.CollectionCount(0);
        if (collectionCount == _lastCollectionCount) return false;
        _lastCollectionCount = collectionCount;

        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        bool wasScarce = _isScarce;
        _isScarce = memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;
        return _isScarce && !wasScarce;
    }
}
