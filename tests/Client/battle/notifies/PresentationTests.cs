/*
 * Checks what a player sees and hears of blows and actions: damage texts, sparks, recoil,
 * afterimages, cries and spoken lines. Each test starts in a battle with the leader standing
 * still, calls a pawn's method or opens a notify, and reads the resulting texts, effects or audio
 * sources. The voice tests replace the static configuration, so it is kept when the class is
 * created and put back in CleanUp.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>What is seen and heard of blows and actions.</summary>
public class PresentationTests : NotifyFixture
{
    /// <summary>
    /// A field initializer runs before the constructor's body, so this holds the configuration as
    /// it was before the battle began.
    /// </summary>
    readonly FKestrinConfig? config = SettingConfigScript.KestrinConfig;

    public PresentationTests() => Begin();

    protected override void CleanUp()
    {
        // The configuration is static and would otherwise carry the enabled voices over into later
        // tests.
        SettingConfigScript.KestrinConfig = config;
        base.CleanUp();
    }

    /// <summary>
    /// Names are cut at the bracket, so a copy called hit_light(Clone) is listed as hit_light.
    /// </summary>
    static string Sparks => string.Join(' ', Effects.Root.Children.Select(effect => effect.Name.Split('(')[0].Trim()));

    static void SwitchVoicesOn()
    {
        SettingConfigScript.KestrinConfig = new FKestrinConfig { settings = [new FSetting { enableLanguage = true }] };
        Settings.gameVoice = Language.English;
        UStatices.SetEnableVoice(Language.English);
    }

    /// <summary>
    /// Negative values are codes rather than amounts: -1 gives a word and -3 nothing, while 0 is
    /// still drawn as a number. A critical hit adds its word as an entry of its own before the
    /// number.
    /// </summary>
    [Theory]
    [InlineData(-1, false, "Immune")]
    [InlineData(-3, false, "")]
    [InlineData(0, false, "0")]
    [InlineData(120, false, "120")]
    [InlineData(120, true, "Critical 120")]
    public void A_damage_shows_as_a_number_or_a_word(int damage, bool isCritical, string shown)
    {
        var monster = Still();
        monster.DrawDamageText(Leader, damage, isCritical, EClientGameDataID.ATTR_Neutral_DamageRate);
        Assert.Equal(shown, string.Join(' ', monster.battleTextHUD!.Entries.Select(entry => entry.label.Text)));
    }

    /// <summary>
    /// A broken target swaps the light spark for another, while a critical hit adds one to
    /// whichever is shown. The leader gets neither sparks nor recoil.
    /// </summary>
    [Theory]
    [InlineData(false, false, false, "hit_light")]
    [InlineData(false, true, false, "hit_light hit_critical")]
    [InlineData(false, true, true, "hit_broken hit_critical")]
    [InlineData(true, true, false, "")]
    public void A_blow_sparks_on_all_but_the_players_heroes(bool onLeader, bool isCritical, bool isBroken, string sparks)
    {
        var monster = Still();
        // Sparks lists all that is under the effects' root, so anything left from the spawning has
        // to be gone before the blow.
        Run(2);
        APawn target = onLeader ? Leader : monster;
        target.MyActiveSkillBuff!.IsFullBreakTime = isBroken;
        target.PostHittedEffect(onLeader ? monster : Leader, 10, isCritical, 0);
        Assert.Equal((sparks, !onLeader), (Sparks, target.MyActorRecoil!.IsPlayingRecoil));
    }

    [Fact]
    public void Who_is_struck_while_it_leaps_is_not_seen_where_it_was_struck()
    {
        var struck = Still();
        // Plays the same attack from the same moment without being struck, and so shows where the
        // other's body should be once the recoil is over.
        var spared = Still(ahead: 6);
        struck.PlayAnim("Attack_01", 0);
        spared.PlayAnim("Attack_01", 0);
        Run(0.5);
        struck.MyActorRecoil!.PlayActorRecoil();
        var body = struck.MyAnimComp!.rootBone!;
        var atTheBlow = body.LocalPosition;
        RunUntil(() => !struck.MyActorRecoil!.IsPlayingRecoil, 1);
        // Proves that the leap moved the body meanwhile; otherwise a recoil that put back the old
        // position would go unnoticed.
        Assert.NotEqual(atTheBlow, body.LocalPosition);
        Assert.Equal(spared.MyAnimComp!.rootBone!.LocalPosition, body.LocalPosition);
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(70, true)]
    public void What_lies_in_the_skipped_part_of_a_chain_skill_does_not_come_late(int frame, bool comes)
    {
        // Skipping matters only during a chain skill carried out by the notify's owner, so both
        // are set by hand. Of the two rows, frame 10 falls in the skipped part and frame 70 after
        // it.
        Battle.isTagChainSkill = true;
        Battle.ActuatorChainSkillPawn = Leader;
        Leader.MyAnimComp!.SkipChainSkillAnimation(2);
        Open(Write("Effect", $"StartFrame='{frame}' effectPrefab='fx/heal'"));
        Open(Write("Sound", $"StartFrame='{frame}' sound='sound/fx/hit_light'"));
        Assert.Equal((comes, comes), (Leader.chainCameraEffect.Count == 1, Leader.Get<AudioSource>()!.IsPlaying));
    }

    [Fact]
    public void An_afterimage_fades_and_grows_in_real_time()
    {
        AddTemplate("image", "<MotionShotComponent useScale='true' to_Scale_Ani='2' />");
        Open(Write("MotionShot", "motionShotPrefab='image' duration='1'"));
        Steps(1);
        var image = World.Find<MotionShotComponent>()!;
        var pose = Assert.Single(image.Get<MeshRenderer>()!.Meshes);
        pose.OnDevice = new MemoryStream();
        // With the game paused, the image can only move on by real time.
        Battle.SetGameSpeed(UQuorvinGameSpeed.EPriorityType.GamePause, true);
        Run(0.5);
        Assert.Equal(0.5f, image.Get<MeshRenderer>()!.Material!.GetColor("_TintColor").A, 0.03f);
        // Half of the one second brings the size halfway from 1 to 2 times the leader's scale, as
        // the alpha falls from 1 to 0.5.
        Assert.Equal(1.5f * Leader.ActorScale.X, image.Transform.LocalScale.X, 0.03f);
        Run(0.6);
        Assert.False(image.Lives());
        Assert.Null(pose.OnDevice);
    }

    [Theory]
    [InlineData(0, true, true)]
    [InlineData(100, true, false)]
    [InlineData(0, false, false)]
    public void A_cry_needs_its_chance_and_the_voices(int silentPercent, bool hasVoices, bool isHeard)
    {
        if (hasVoices)
            SwitchVoicesOn();
        // The value is the chance of silence, not of a cry: 0 is heard and 100 is not.
        Battle.gameplayRes.commonVoiceRandom = silentPercent;
        Open(Write("CommonVoice", "voice2='sound/fx/shout_light'"));
        Assert.Equal(isHeard, Leader.Get<AudioSource>()!.IsPlaying);
    }

    [Theory]
    [InlineData(VoicePlayType.Keep, 1)]
    [InlineData(VoicePlayType.AllPlay, 2)]
    public void Spoken_lines_share_the_battles_source(VoicePlayType type, int heard)
    {
        SwitchVoicesOn();
        SetRow("resource_sound_voice", 9001, "voice_file=line; volume=1");
        Resources.Add(new OneFile("Sound/Voice/English/line.ogg", Checkout.Path("out/content/sound/fx/shout_light.ogg")));
        // Fails here if the content has not been built, rather than later with a puzzling count of
        // voices.
        Assert.NotNull(Resources.Load<AudioClip>("sound/fx/shout_light"));
        Battle.gameplayRes.voicePlayType = type;
        var line = (UNotify_Voice)Write("Voice", "tableID='9001'");
        var before = Audio.Voices.Count;
        Open(line);
        // The first line is still playing: Keep lets it go on and drops this one, AllPlay sounds
        // both.
        Open(line);
        Assert.Equal((heard, true), (Audio.Voices.Count - before, Battle.skillVoice!.IsPlaying));
    }

    /// <summary>A file of the content under another name.</summary>
    sealed class OneFile(string name, string file) : IResourceSource
    {
        public IReadOnlyCollection<string> Paths => [name];

        /// <summary>
        /// The path can be ignored because only one name is offered.
        /// </summary>
        public byte[] Read(string path) => File.ReadAllBytes(file);
    }
}
