using chat;
using core;
using dialog;
using quest;
using userInterface;

namespace journeys;

/// <summary>What she does on her phone.</summary>
public sealed class PhoneTests : IDisposable
{
    private readonly Play _play = new();

    public PhoneTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void She_reads_a_message_goes_on_with_it_after_a_load_and_answers()
    {
        List<DialogMark> marks = [];
        SystemLocator.ChatSystem.RegisterChat(Request, onMark: marks.Add);
        _play.Wait(seconds: 3);
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count);

        _play.Tap("phone").Tap("chat").Tap("Angga").See<Choice>("Sarungnya bersalah?");
        Assert.Empty(marks); // she can still refuse
        _play.Tap("close").Save("Local_0").Restart().Load("Local_0");
        Assert.Equal(1, _play.See<IconButton>("phone").Badge.Count); // he still waits for her answer
        Request.MarkReached += marks.Add;

        _play.Tap("phone").Tap("chat").Tap("Angga").Tap("Kubawakan senter baru.").Wait(seconds: 2);

        Assert.Equal([DialogMark.QUEST_START], marks);
        Assert.Equal(
            [
                "Perihal: senter dinas. Mati.",
                "Semalam saya minta KTP sehelai sarung di jemuran. Dua kali.",
                "> Kubawakan senter baru.",
                "Terima kasih. Sampai saat itu saya patroli sambil permisi.",
            ], Lines);
        _play.Tap("close");
        Assert.Equal(0, _play.See<IconButton>("phone").Badge.Count);
    }

    private ChatGraph Request => SystemLocator.ChatSystem.Find(_play.Stage.Content.Get<QuestData>("Senter untuk Angga"), "start")!;

    private static IEnumerable<string> Lines =>
        SystemLocator.ChatSystem.Conversations.First().Value.Lines.Select(static line => line.isPlayer ? $"> {line.text}" : line.text);
}
