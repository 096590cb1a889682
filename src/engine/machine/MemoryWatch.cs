namespace engine;

/// <summary>Notices when the computer's memory runs out, once each time it does.</summary>
internal sealed class MemoryWatch
{
    private int _collections;
    private bool _isScarce;

    public bool HasBecomeScarce()
    {
        // The runtime looks at the memory only while it collects, so in between there is no news.
        int collections = GC.CollectionCount(0);
        if (collections == _collections) return false;
        _collections = collections;

        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        bool wasScarce = _isScarce;
        _isScarce = memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;
        return _isScarce && !wasScarce;
    }
}
