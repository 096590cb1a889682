using core;
using cutscene;
using time;

namespace playthroughs;

/// <summary>Cutscenes of a game by the day on which they were played.</summary>
internal sealed class CutsceneCalendar
{
    private readonly ILookup<int, string> _cutscenesByDay;

    public CutsceneCalendar(ContentStore content)
    {
        var played =
            from cutscene in content.All<CutsceneGraph>()
            where !cutscene.name.StartsWith("Permintaan ", StringComparison.Ordinal) // demands don't count as something new
            let date = SystemLocator.CutsceneSystem.DateCompleted(cutscene)
            where date is not null
            select (Day: date.Value.GetDayOfStory(), cutscene.name);
        _cutscenesByDay = played.ToLookup(static entry => entry.Day, static entry => entry.name);
    }

    private IEnumerable<int> Days => _cutscenesByDay.Select(static group => group.Key).Order();

    /// <summary>Largest number of consecutive days without a new cutscene.</summary>
    public int MaxDaysWithoutCutscene(int since, int until)
    {
        int[] days = [since - 1, .. Days.Where(day => day >= since && day <= until)];
        return days.Zip(days.Skip(1), static (last, next) => next - last - 1).Max();
    }

    /// <summary>Writes a line for each day, including those without a cutscene, to show how the story spreads over a game.</summary>
    public void Write(string file)
    {
        string folder = Directory.CreateDirectory(Path.Combine(Repository.Folder, "artifacts", "playthroughs")).FullName;
        File.WriteAllLines(Path.Combine(folder, file), Enumerable.Range(1, Days.Last()).Select(day =>
            $"{day,3} {Date.FromDayOfStory(day).GetWeekday()}  {string.Join(", ", _cutscenesByDay[day])}".TrimEnd()));
    }
}
