namespace tovarine.util;

/// <summary>Extension methods for lists, arrays and dictionaries. For a priority queue, see <see cref="Heap"/>.</summary>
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

        // Not used by the game.
        public bool NotContains(T item) => !list.Contains(item);
        public void RemoveNulls() => list.RemoveAll(static item => item is null);

        /// <summary>Calls the action once for each pair of items, with the earlier one first. Not used by the game.</summary>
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
        /// <summary>Not used by the game.</summary>
        public TOther[] ConvertAll<TOther>(Converter<T, TOther> converter) => Array.ConvertAll(array, converter);
    }

    extension<T>(IEnumerable<T> sequence)
    {
        public void ForEach(Action<T> action)
        {
            foreach (T item in sequence) action(item);
        }

        /// <summary>
        /// Returns the items that have not been used yet. If there are none, returns those whose last use was longest ago.
        /// </summary>
        /// <param name="lastUse">Index of the item's last use in the history of all uses; negative if it has none.</param>
        public T[] LeastRecentlyUsed(Func<T, int> lastUse) => sequence.GroupBy(lastUse).MinBy(static group => group.Key)?.ToArray() ?? [];
    }

    extension<T>(IReadOnlyList<T> list)
    {
        public T RandomItem() => Stage.Current.Random.Pick(list);
    }

    extension<T>(IReadOnlyList<T>? source)
    {
        /// <summary>
        /// Adds up to <paramref name="count"/> different random items to the output. Duplicates in the source don't raise an
        /// item's chance.
        /// </summary>
        public void PickRandom(int count, List<T> output)
        {
            if (source is null) return;

            // The candidates are collected at the end of the output, so that no second list is needed.
            int first = output.Count;
            for (int i = 0; i < source.Count; i++)
            {
                if (output.IndexOf(source[i], first) < 0) output.Add(source[i]);
            }
            for (; count > 0 && first < output.Count; count--, first++)
            {
                int chosen = Stage.Current.Random.Range(first, output.Count);
                (output[first], output[chosen]) = (output[chosen], output[first]);
            }
            output.RemoveRange(first, output.Count - first);
        }
    }

    // Not used by the game.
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
