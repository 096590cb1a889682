using engine.tests;
using flows;
using item;

namespace minigame.tests;

/// <summary>Catch rates of simulated players: a newcomer, who reacts late and aims badly, and an experienced one.</summary>
public sealed class FishingBarTests : IDisposable
{
    private const int Casts = 400;

    private readonly QuietStage _quiet = new();
    private readonly FishingData _rules;

    public FishingBarTests()
    {
        Task reading = _quiet.Stage.Content.AddKinds().Load();
        _quiet.StepUntil(() => reading.IsCompleted);
        _rules = _quiet.Stage.Content.Get<FishingData>("Fishing");
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData("Kolam", "Wader", "Biasa", 70, 85, 95, 100)]
    [InlineData("Muara", "Kakap", "Biasa", 30, 55, 80, 100)]
    [InlineData("Muara", "Lobster", "Biasa", 10, 30, 55, 85)]
    [InlineData("Muara", "Lobster", "Premium", 5, 25, 25, 60)]
    public void Most_newcomers_catch_the_first_fish_and_few_a_lobster(
        string water, string thing, string quality, int fewestNew, int mostNew, int fewestOld, int mostOld)
    {
        Catch bitten = Bite(water, thing, Enum.Parse<ItemQuality>(quality));

        Assert.InRange(ShareCaught(bitten, Hand.Newcomer), fewestNew, mostNew);
        Assert.InRange(ShareCaught(bitten, Hand.Old), fewestOld, mostOld);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Same_input_gives_the_same_fishing_result_at_any_frame_rate(int frameRate)
    {
        Catch bitten = Bite("Kolam", "Wader", ItemQuality.Biasa);
        for (int seed = 0; seed < 20; seed++) Assert.Equal(PullInTurns(60, seed), PullInTurns(frameRate, seed));

        (float, float, float) PullInTurns(int framesInSecond, int seed)
        {
            var bar = new FishingBar(_rules, bitten, seed);
            for (int frame = 0; frame < 4 * framesInSecond; frame++) bar.Advance(1f / framesInSecond, frame * 6 / framesInSecond % 2 == 0);
            return (bar.FishPosition, bar.HookMiddle, bar.CatchProgress);
        }
    }

    [Theory]
    [InlineData("Joran Bambu", "Rebon, Sandal Sebelah", "Bandeng, Ban Bekas")]
    [InlineData("Joran Kayu", "Bandeng, Ban Bekas", "Kakap")]
    [InlineData("Joran Fiber", "Kakap, Ban Bekas", "Lobster")]
    [InlineData("Joran Pusaka", "Lobster, Ban Bekas", "Wader")] // lives in another water
    public void Better_rod_catches_larger_fish_and_Gives_predicts_every_catch(string rod, string some, string none)
    {
        var tool = (ToolData)_quiet.Stage.Content.Get<ItemData>(rod);
        FishListContainer water = _quiet.Stage.Content.Get<FishListContainer>("Muara");
        HashSet<ItemData> bitten = [.. Draw(water, (int)tool.quality, level: 0).Select(static one => one.Item)];

        Assert.All(some.Split(", "), name => Assert.Contains(bitten, thing => thing.name == name));
        Assert.All(none.Split(", "), name => Assert.DoesNotContain(bitten, thing => thing.name == name));
        Assert.Equal(bitten, _quiet.Stage.Content.All<ItemData>().Where(thing => water.Gives(thing, tool)).ToHashSet());
    }

    [Theory]
    [InlineData(0, ItemQuality.Biasa)]
    [InlineData(1, ItemQuality.Bagus)]
    [InlineData(3, ItemQuality.Superior)]
    [InlineData(5, ItemQuality.Premium)]
    public void Higher_fishing_level_improves_the_quality_of_fish_but_not_of_junk(int level, ItemQuality best)
    {
        Catch[] bitten = Draw(_quiet.Stage.Content.Get<FishListContainer>("Kolam"), rodQuality: 0, level);

        Assert.Equal(best, bitten.Max(static one => one.Quality));
        Assert.All(bitten.Where(static one => !one.IsFish), static one => Assert.Equal(ItemQuality.Biasa, one.Quality));
    }

    private Catch[] Draw(FishListContainer water, int rodQuality, int level) =>
        [.. Enumerable.Range(0, Casts).Select(_ => Catch.Draw(water, rodQuality, level, mustBeFish: false, _quiet.Stage.Random))];

    private int ShareCaught(Catch bitten, Hand hand) =>
        Enumerable.Range(0, Casts).Count(seed => hand.Fish(new FishingBar(_rules, bitten, seed), new Random(seed))) * 100 / Casts;

    private Catch Bite(string water, string thing, ItemQuality quality)
    {
        ItemData item = _quiet.Stage.Content.Get<ItemData>(thing);
        FishListContainer from = _quiet.Stage.Content.Get<FishListContainer>(water);
        return new Catch(item, quality, Enumerable.Range(1, 4).First(tier => from.GetFishTier(tier).Contains(item)), IsFish: true);
    }

    /// <param name="Delay">Reaction time in frames of 1/60 s.</param>
    /// <param name="Foresight">How many seconds ahead the player estimates the position of the net.</param>
    /// <param name="Error">Aiming error, as a fraction of the bar.</param>
    private sealed record Hand(int Delay, float Foresight, float Error)
    {
        private const float Frame = 1 / 60f;

        public static readonly Hand Newcomer = new(15, 0.25f, 0.1f), Old = new(12, 0.5f, 0.02f);

        public bool Fish(FishingBar bar, Random luck)
        {
            var seen = new List<(float Fish, float Net)>();
            float aim = 0;
            while (!bar.IsCaught && !bar.IsLost)
            {
                seen.Add((bar.FishPosition, bar.HookMiddle));
                if (seen.Count % 20 == 0) aim = Error * (float)(luck.NextDouble() + luck.NextDouble() + luck.NextDouble() - 1.5) * 2;
                int then = Math.Max(1, seen.Count - Delay) - 1;
                (float fish, float net) = seen[then];
                float speed = (net - seen[Math.Max(0, then - 1)].Net) / Frame;
                bar.Advance(Frame, isHolding: net + speed * Foresight > fish + aim);
            }
            return bar.IsCaught;
        }
    }
}
