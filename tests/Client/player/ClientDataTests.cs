/*
 * Checks how the client's settings are saved, loaded, taken over from an older file, reset and
 * split between players on one device. UClientGameDataUtil keeps the current settings in the
 * static clientData, and the tests change them there and then call its methods. Storage is
 * replaced with files in memory, so a test starts with nothing saved. Loading has to come first,
 * as it fills clientData with saved values or new ones.
 */
using System.Text;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ClientDataTests : WorldTest
{
    /// <summary>
    /// The settings lie under this key as JSON in Base64, the form in which the second test writes
    /// them.
    /// </summary>
    const string Key = "CLIENT_GAME_DATA";

    /// <summary>
    /// A property, not a stored reference, so that a test sees the current object even after a load
    /// or a change of player.
    /// </summary>
    static FClientSaveData Data => UClientGameDataUtil.clientData;

    public ClientDataTests()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
    }

    [Fact]
    public void What_was_saved_comes_back()
    {
        UClientGameDataUtil.LoadClientData();
        Assert.Equal(("None", 1, true), (Data.gameLanguage, Data.lobbySkinID, Data.firstJoin));
        Data.gameVoice = Language.Japanese;
        Data.bgmVolume = 0.25f;
        // Commas and quotes would break the saved text if they weren't escaped.
        Data.chronicleShowStoryId = ",7,\"8\"";
        // The largest long shows that the number doesn't pass through a floating-point type, which
        // would round it.
        Data.goAndStopRegTeam[9, 3] = long.MaxValue;
        UClientGameDataUtil.SaveClientData();
        // Spoils the values in memory, so that the checks below can pass only if loading really
        // brings the saved ones back.
        Data.gameVoice = Language.None;
        Data.bgmVolume = 1;
        UClientGameDataUtil.LoadClientData();
        Assert.Equal((Language.Japanese, 0.25f, ",7,\"8\""), (Data.gameVoice, Data.bgmVolume, Data.chronicleShowStoryId));
        Assert.Equal(long.MaxValue, Data.goAndStopRegTeam[9, 3]);
    }

    [Fact]
    public void Fields_that_an_older_version_did_not_know_are_empty()
    {
        Preferences.SetText(Key, Convert.ToBase64String("""{"lobbySkinID":3}"""u8));
        UClientGameDataUtil.LoadClientData();
        // A missing field doesn't get the value of new settings: the volume is 0, not 1, and the
        // language is empty, not \"None\".
        Assert.Equal((3, 0f, false, ""), (Data.lobbySkinID, Data.bgmVolume, Data.localPush, Data.gameLanguage));
        // The array is missing from the text as well, yet has its full 40 places instead of being
        // null.
        Assert.Equal(40, Data.goAndStopRegTeam.Length);
    }

    [Fact]
    public void The_first_versions_settings_are_taken_over_once()
    {
        // The skin's value, \"many\", isn't a number. It is reported and the field keeps its 1,
        // while the other fields are still read.
        ExpectError("lobbySkinID");
        // BGMVOLUME differs from the real name in case only and comes later, but it must not
        // overwrite the 0.5.
        Storage.Data.Write(
            "clientdata.dat",
            Encoding.UTF8.GetBytes(
                """
                <Datas><Data Name="bgmVolume" Value="0.5" /><Data Name="isClearVibration" Value="False" /><Data Name="BGMVOLUME" Value="0" />
                <Data Name="eQualityLevel" Value="Low" /><Data Name="lobbySkinID" Value="many" /></Datas>
                """
            )
        );
        UClientGameDataUtil.LoadClientData();
        Assert.Equal(
            (0.5f, false, UPlayerSystemData.EQualityLevel.Low, 1),
            (Data.bgmVolume, Data.isClearVibration, Data.eQualityLevel, Data.lobbySkinID)
        );
        // The old file is gone and the new key exists, so the next load no longer finds anything
        // to take over.
        Assert.False(Storage.Data.Exists("clientdata.dat"));
        Assert.True(Preferences.Has(Key));
    }

    [Fact]
    public void Broken_settings_give_way_to_new_ones()
    {
        ExpectError("settings can't be read");
        Preferences.SetText(Key, "no settings");
        UClientGameDataUtil.LoadClientData();
        Assert.Equal(1, Data.bgmVolume);
        // The unreadable text has been overwritten, so the next load won't stumble over it again.
        Assert.NotEqual("no settings", Preferences.GetText(Key));
    }

    [Fact]
    public void Another_account_keeps_what_belongs_to_the_device()
    {
        UClientGameDataUtil.LoadClientData();
        Data.gameLanguage = "Korean";
        Data.puzzleScore = 5;
        Data.firstJoin = false;
        Data.lobbySkinID = 2;
        UClientGameDataUtil.ResetClientData();
        // Language and puzzle score stay with the device, while firstJoin and the skin go back to
        // their first values.
        Assert.Equal(("Korean", 5, true, 1), (Data.gameLanguage, Data.puzzleScore, Data.firstJoin, Data.lobbySkinID));
    }

    [Fact]
    public void Players_who_share_a_device_share_its_options_only()
    {
        UClientGameDataUtil.LoadClientData();
        Data.selvasThemeIntroShow = true;
        // The first name is the player who leaves, the second the one who comes. Ada's intro flag
        // is put aside, and Bo starts without it.
        UClientGameDataUtil.ChangePlayer("Ada", "Bo");
        Assert.False(Data.selvasThemeIntroShow);
        Data.bgmVolume = 0.25f;
        Data.isChainSkillDirector = false;
        Data.myersThemeIntroShow = true;
        // Ada is found again although her name is written in lower case. Her own flag returns and
        // Bo's is put aside, but the volume and the skill option that Bo set remain for both. The
        // load that follows shows that this state was saved as well.
        UClientGameDataUtil.ChangePlayer("Bo", "ada");
        UClientGameDataUtil.LoadClientData();
        Assert.Equal((true, false, 0.25f), (Data.selvasThemeIntroShow, Data.myersThemeIntroShow, Data.bgmVolume));
        Assert.False(Data.isChainSkillDirector);

        // Ada is called Eve now, and somebody else begins as Ada.
        UClientGameDataUtil.ChangePlayer("Eve", "Ada");
        Assert.False(Data.selvasThemeIntroShow);
    }
}
