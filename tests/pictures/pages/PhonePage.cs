/*
 * Shows the phone's home screen with nine app buttons, in front of a lane. The constructor builds
 * the phone and its buttons from the kit, and OnCreate adds the lane to the scene. The buttons get
 * no action here, so the page is just for looking at.
 */
using actor;
using userInterface;

namespace pictures;

/// <summary>The phone with its coloured buttons.</summary>
internal sealed class PhonePage : Canvas
{
    private readonly People _people;
    public PhonePage(Kit kit, People people)
    {
        _people = people;
        AppButton[] apps =
        [
            new(kit, "sky", "chat", "Chat"), new(kit, "butter", "quest", "Quest"), new(kit, "rose", "people", "Warga"),
            new(kit, "mint", "map", "Peta"), new(kit, "butter", "gift", "Hadiah"), new(kit, "sky", "gallery", "Galeri"),
            new(kit, "rose", "profile", "Profil"), new(kit, "mint", "clothes", "Baju"), new(kit, "butter", "settings", "Pengaturan"),
        ];
        // Badges are set by position in the array, so "chat" has to stay first and "quest" second.
        apps[0].Button.Badge.Count = 3;
        apps[1].Button.Badge.Count = 1;
        var phone = new PhoneFrame(kit) { X = 610, Y = 18, Time = "08:30", Date = "Sen, 12 Mar", Greeting = "Selamat pagi, Ayu!" };
        phone.Page.Children = [new Grid { X = 38, Y = 38, Columns = 3, Children = apps }];
        Children = [kit.Shade(), phone, new CloseButton(kit, () => { }) { Anchor = Anchor.TopLeft, X = 1242, Y = 10 }];
    }

    /// <summary>
    /// The lane needs the scene of this object, so it is built here with the people kept by the
    /// constructor.
    /// </summary>
    protected override void OnCreate() => new Lane(Object.Scene, _people).Build(950);
}
