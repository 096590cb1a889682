using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using dialog;
using quest;
using screens;
using userInterface;

namespace pictures;

/// <summary>The pages of her phone, with what stands on the finished pictures.</summary>
internal sealed class PhonePages(Stage stage, Action<string, string> walk)
{
    // Ibu, Reza, Mang Pepeng, Tiara and Bu Nina.
    private const string Chats = """
        {"version":1,"chats":[
          {"actor":6,"lines":[{"isPlayer":false,"text":"Nak.","day":72},{"isPlayer":false,"text":"Nak, tempe di rumah habis.","day":72}],"waiting":[]},
          {"actor":4,"lines":[
            {"isPlayer":false,"text":"Kopi pagi ini gambar hatinya berhasil.","day":72},{"isPlayer":false,"text":"Kata Dinda mirip bebek.","day":72},
            {"isPlayer":true,"text":"Bebeknya cantik, kok.","day":72},
            {"isPlayer":false,"text":"Hari Minggu sore aku main gitar di Alun-Alun. Datang, ya? Kursinya banyak.","day":72}],"waiting":[],
            "playing":"quest Reza Hangout1 start","node":NODE},
          {"actor":10,"lines":[{"isPlayer":false,"text":"Ojek siap. Aku juga, lima menit lagi.","day":71}],"waiting":[]},
          {"actor":7,"lines":[{"isPlayer":false,"text":"Beritanya belum terjadi, tapi sudah kusebarkan.","day":71}],"waiting":[]},
          {"actor":9,"lines":[{"isPlayer":false,"text":"Sudah makan, Nduk?","day":70}],"waiting":[]}]}
        """;

    public GalleryPage[] All =>
    [
        new("phone-chats", _ => OpenChats()),
        new("phone-chat", _ => Read("Reza")),
    ];

    private void OpenChats()
    {
        walk("Area 2", "08:30");
        ChatSystem chats = SystemLocator.ChatSystem;
        ChatGraph invitation = chats.Find(stage.Content.Get<QuestData>("Reza Hangout1"), "start")!;
        int question = invitation.Nodes.OfType<ChoiceNode>().First().Id;
        chats.Load(JsonNode.Parse(Chats.Replace("NODE", $"{question}"))!, new LeftOut());
        GameplayStartedEvent.Raise();
        SystemLocator.NotificationState.ResetActors();
        foreach (int id in (int[])[6, 4])
        {
            if (SystemLocator.ActorSystem.TryGetActor(id, out IActor? writer)) SystemLocator.NotificationState.ChatActors.Add(writer);
        }
        UISystem.Panels.Push<ChatPanel>();
    }

    private void Read(string person)
    {
        OpenChats();
        stage.Step(1 / 60f);
        ((UIButton)stage.Canvases.Find(person)!).Click();
    }
}
