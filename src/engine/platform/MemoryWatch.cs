namespace engine;

/// <summary>Detects when the computer runs out of memory. Reports each occurrence once.</summary>
internal sealed class MemoryWatch
{
    private int _collections;
    private bool _isScarce;

    public bool HasBecomeScarce()
    {
        // The runtime updates these numbers only during a garbage collection.
        int collections = GC.CollectionCount(0);
        if (collections == _collections) return false;
        _collections = collections;

        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        bool wasScarce = _isScarce;
        _isScarce = memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;
        return _isScarce && !wasScarce;
    }
}
