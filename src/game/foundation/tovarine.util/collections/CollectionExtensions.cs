namespace tovarine.util;

/// <summary>
/// Words that the lists, arrays and dictionaries of .NET lack. What must come out
/// greatest first goes into a <see cref="Heap"/>.
/// </summary>
public static class CollectionExtensions
{
    extension<T>(List<T> list)
    {
        public void AddUnique(T item)
        {
            if (!list.Contains(item)) list.Add(item);
        }

        public void MoveToEnd(T item)
        {
            list.Remove(item);
            list.Add(item);
        }

        public bool NotContains(T item) => !list.Contains(item);
        public void RemoveNulls() => list.RemoveAll(static item => item is null);

        /// <summary>Takes each two items once, the earlier one first.</summary>
        public void ForEachPair(Action<T, T> action)
        {
            for (int i = 0; i < list.Count - 1; i++)
            {
                for (int j = i + 1; j < list.Count; j++) action(list[i], list[j]);
            }
        }
    }

    extension<T>(T[] array)
    {
        public TOther[] ConvertAll<TOther>(Converter<T, TOther> converter) => Array.ConvertAll(array, converter);
    }

    extension<T>(IEnumerable<T> sequence)
    {
        public void ForEach(Action<T> action)
        {
            foreach (T item in sequence) action(item);
        }

        /// <summary>All that never had its turn, or else what had it longest ago.</summary>
        /// <param name="turn">The place among all that had one, the latest at the end; below 0 for what never had any.</param>
        public T[] Due(Func<T, int> turn) => sequence.GroupBy(turn).MinBy(static same => same.Key)?.ToArray() ?? [];
    }

    extension<T>(IReadOnlyList<T> list)
    {
        public T RandomItem() => Stage.Current.Chance.Pick(list);
    }

    extension<T>(IReadOnlyList<T>? source)
    {
        /// <summary>
        /// Draws up to <paramref name="count"/> different items and puts them behind what the output already holds.
        /// What the source holds twice has one ticket only.
        /// </summary>
        public void PickRandom(int count, List<T> output)
        {
            if (source is null) return;

            // The tickets lie at the end of the output itself, so that drawing needs no other list.
            int first = output.Count;
            for (int i = 0; i < source.Count; i++)
            {
                if (output.IndexOf(source[i], first) < 0) output.Add(source[i]);
            }
            for (; count > 0 && first < output.Count; count--, first++)
            {
                int drawn = Stage.Current.Chance.Range(first, output.Count);
                (output[first], output[drawn]) = (output[drawn], output[first]);
            }
            output.RemoveRange(first, output.Count - first);
        }
    }

    extension<TKey, TValue>(Dictionary<TKey, TValue> dictionary) where TKey : notnull
    {
        public void AddOrSet(TKey key, TValue value) => dictionary[key] = value;
        public bool NotContainsKey(TKey key) => !dictionary.ContainsKey(key);
        public bool NotContainsValue(TValue value) => !dictionary.ContainsValue(value);

        public void ForEach(Action<TKey, TValue> action)
        {
            foreach ((TKey key, TValue value) in dictionary) action(key, value);
        }

        public void ForEachKey(Action<TKey> action) => dictionary.Keys.ForEach(action);
        public void ForEachValue(Action<TValue> action) => dictionary.Values.ForEach(action);
    }
}
