namespace tovarine.util;

/// <summary>Something that a <see cref="Heap{T}"/> can sort: what compares greater comes out first.</summary>
public interface IHeapItem<T> : IComparable<T>
{
    /// <summary>Where it lies. Only the heap writes it, so an item can be in one heap at a time.</summary>
    int HeapIndex { get; set; }
}
