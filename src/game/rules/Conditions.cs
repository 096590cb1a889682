namespace rules;

/// <summary>Lists of rules, such as <c>"when": ["seen Utang", "on Sat"]</c>.</summary>
public static class Conditions
{
    extension(IReadOnlyList<Rule> rules)
    {
        /// <summary>Whether all rules hold now. True for an empty list.</summary>
        public bool AllHold()
        {
            for (int i = 0; i < rules.Count; i++) // no LINQ: some run in every frame
            {
                if (!rules[i].Evaluate()) return false;
            }
            return true;
        }
    }
}
