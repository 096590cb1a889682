namespace rules;

/// <summary>Rules that stand side by side, such as <c>"when": ["seen Utang", "on Sat"]</c>.</summary>
public static class Conditions
{
    extension(IReadOnlyList<Rule> rules)
    {
        /// <summary>Whether all of them hold now. Where there are none, nothing is in the way.</summary>
        public bool AllHold()
        {
            for (int i = 0; i < rules.Count; i++) // some are asked in every frame
            {
                if (!rules[i].Evaluate()) return false;
            }
            return true;
        }
    }
}
