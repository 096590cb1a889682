/*
 * Drives a FloatingSpawner through Emit, Prompt, Clear and the active state of its object, and
 * reads the outcome from the text, opacity and shift of its label. Each test queues texts first,
 * then advances the game with Play, Step or StepUntil and checks what the label holds at that
 * moment. The test framework creates a new instance of the class per test, so the stage, spawner
 * and label start fresh, and Dispose ends by checking the stage for errors.
 */
using System.Numerics;
using actor;

namespace userInterface.tests;

/// <summary>The texts that rise over the player character's head.</summary>
public sealed class FloatingTextTests : IDisposable
{
    private const string First = "Kebugaran +2", Second = "Stamina +15", Third = "Naik level!";

    private readonly TestStage _testStage = new();
    private readonly FloatingSpawner _spawner;
    private readonly Label _label;

    public FloatingTextTests()
    {
        _spawner = _testStage.Add("head").Add(new FloatingSpawner(new UITheme(_testStage.Stage)));
        // Single fails unless the spawner has exactly one label as soon as it is added. The tests
        // keep this reference because successive texts reuse the same label.
        _label = _spawner.Children.OfType<Label>().Single();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Floating_texts_appear_one_after_the_other()
    {
        _spawner.Emit("", sound: null); // ignored
        _spawner.Emit(First, sound: null);
        _spawner.Emit(Second, sound: null);

        _testStage.Play(seconds: 1);
        Assert.Equal((First, 1, Vector2.Zero), (_label.Text, _label.Opacity, _label.Shift));
        _testStage.Play(seconds: 0.3f);
        // This is 1.3 seconds after the start, so the first text has to give way between 1 and 1.3
        // seconds when another waits.
        Assert.Equal((Second, 1), (_label.Text, _label.Opacity)); // no fade between two texts
    }

    [Fact]
    public void New_floating_text_replaces_a_fading_one_at_once()
    {
        _spawner.Emit(First, sound: null);
        _testStage.Play(seconds: 1);
        // Stops at the first frame of the fade, so the test doesn't depend on how long a text
        // stays.
        _testStage.StepUntil(() => _label.Opacity < 1);
        AssertFading();

        _spawner.Emit(Second, sound: null);

        // No step lies between Emit and this check, so Emit itself has to change the label.
        Assert.Equal(Second, _label.Text);
    }

    [Fact]
    public void Long_floating_text_stays_until_a_cutscene_begins()
    {
        _spawner.Emit("Jorannya kutinggal di peti Ibu, dan ikannya sudah siap.", sound: null);
        _testStage.Play(seconds: 4); // a short text would be gone
        Assert.Equal(1, _label.Opacity);

        _spawner.ShowsQueuedTexts = false; // as in a cutscene
        _testStage.Play(seconds: 0.1f);
        AssertFading();
        _spawner.Emit(First, sound: null);
        Assert.Equal(First, _label.Text);
    }

    [Fact]
    public void Prompt_replaces_the_floating_text_until_its_condition_ends_and_others_wait()
    {
        const string prompt = "Apel: ke mana?";
        bool isValid = true;
        _spawner.Emit(First, sound: null);
        _testStage.Play(seconds: 0.5f);

        _spawner.Prompt(prompt, () => isValid);
        _spawner.Emit(Second, sound: null);
        Assert.Equal(prompt, _label.Text);
        _testStage.Play(seconds: 9);
        Assert.Equal((prompt, 1), (_label.Text, _label.Opacity));

        isValid = false;
        // One step is enough because the condition is evaluated again while the prompt is shown.
        _testStage.Step();
        Assert.Equal(Second, _label.Text);
        _testStage.Play(seconds: 3);
        Assert.Equal(0, _label.Opacity);
    }

    [Fact]
    public void Interrupted_floating_texts_continue_with_the_next_one()
    {
        _spawner.Emit(First, sound: null);
        _spawner.Emit(Second, sound: null);
        _testStage.Play(seconds: 0.5f);

        _spawner.Object.IsActive = false;
        _spawner.Object.IsActive = true;
        _testStage.Play(seconds: 2);
        // The interrupted text isn't resumed, and the waiting one doesn't start by itself. The
        // next Emit sets the queue going again, and its own text lines up behind the second.
        Assert.Equal((First, 0), (_label.Text, _label.Opacity));

        _spawner.Emit(Third, sound: null);
        Assert.Equal(Second, _label.Text);
    }

    [Fact]
    public void Cleared_floating_texts_are_not_shown()
    {
        _spawner.Emit(First, sound: null);
        _spawner.Emit(Second, sound: null);
        // Deactivating keeps the waiting texts, so without Clear the second text would come before
        // the third.
        _spawner.Object.IsActive = false;

        _spawner.Clear();

        _spawner.Object.IsActive = true;
        _spawner.Emit(Third, sound: null);
        Assert.Equal(Third, _label.Text);
    }

    /// <summary>
    /// The range leaves out 0 and 1, so a text that is fully visible or already gone fails.
    /// </summary>
    private void AssertFading() => Assert.InRange(_label.Opacity, 0.01f, 0.99f);
}
