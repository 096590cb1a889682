/*
 * Checks how the skill system reports experience gains and how it saves them. Every case gets its
 * own stage and skill system, and Dispose lets the stage report errors afterwards.
 */
using System.Text.Json;

namespace player.tests;

public sealed class SkillSystemTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly SkillSystem _skills = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("90, 10", "Cooking 90, Cooking 100")]          // the first gain has removed the handler
    [InlineData("100, 200", "Cooking 100, up, Cooking 300, up")]
    [InlineData("700, 0, -60", "Cooking 700, up, Cooking 640")]
    public void LevelUp_handlers_are_removed_by_a_gain_without_a_new_level(string gains, string expected)
    {
        _skills.ExpAdded += (skill, total) => _events.Add($"{skill} {total}");
        // Subscribed just once, before all gains. After 90 the handler is gone, so the step to 100
        // isn't announced, whereas 100 and then 200 each bring a level and keep it. A gain of 0
        // isn't even reported as experience.
        _skills.LevelUp += _ => _events.Add("up");

        foreach (string gain in gains.Split(", ")) _skills.AddExp(SkillType.Cooking, int.Parse(gain));

        Assert.Equal(expected, string.Join(", ", _events));
    }

    [Fact]
    public void Save_restores_skill_experience()
    {
        _skills.Load("""{"cooking":320,"gardening":-10}""");

        Assert.Equal(2, _skills.GetLevel(SkillType.Cooking).level);
        // Skills absent from the loaded text are saved as 0, and negative experience is kept.
        Assert.Equal("""{"fishing":0,"gardening":-10,"cooking":320,"crafting":0}""", JsonSerializer.Serialize(_skills.Save()));
    }
}
