using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A picture: a texture, or a sprite of an atlas.</summary>
public sealed class UTable_GameImage : CSVData
{
    public EImageType type; // a sprite names its atlas and its place in it
    public string atlas = "",
        sprite = "";

    public override void CollectionAssetData(List<FAssetInfo> assets) =>
        AddAssetData(type == EImageType.Sprite ? EGameAssetType.Template : EGameAssetType.Texture, assets, atlas);
}

/// <summary>A piece of music.</summary>
public sealed class UTable_GameBGM : CSVData
{
    public string bgm_file = "";
    public bool fade_out;
    public float fade_out_time,
        volume;

    public override void CollectionAssetData(List<FAssetInfo> assets) => AddAssetData(EGameAssetType.Sound, assets, bgm_file);
}

/// <summary>A sound effect.</summary>
[Holds<USoundDefine.ESoundID>]
public sealed class UTable_SoundFX : CSVData
{
    public string bgm_file = "";
    public float volume;

    public override void CollectionAssetData(List<FAssetInfo> assets) => AddAssetData(EGameAssetType.Sound, assets, bgm_file);
}

/// <summary>A spoken line, recorded once for each voice language.</summary>
public sealed class UTable_Voice : CSVData
{
    public string voice_file = ""; // the same name in the folder of each voice language
    public float volume;

    public string GetVoiceFile(Language language) => $"Sound/Voice/{language}/{voice_file}";
}

/// <summary>A look of the lobby.</summary>
[Unbroken]
public sealed class UTable_GameSkin : CSVData
{
    public string lobby_skin_name = "";

    [Text]
    public int lobby_skin_string_id;
}

/// <summary>The stored animation sets of a hero or monster.</summary>
public sealed class UTable_AnimSetBinaryName : CSVData
{
    public string character_anim = "",
        monster_anim = "",
        lobby_anim = ""; // paths; the last piece names the set

    public string GetCharacterAnimName() => LastPiece(character_anim);

    public string GetMonsterAnimName() => LastPiece(monster_anim);

    public string GetLobbyAnimName() => LastPiece(lobby_anim);

    static string LastPiece(string path) => path[(path.LastIndexOf('/') + 1)..];
}

/// <summary>When the loading page shows tooltips.</summary>
public sealed class UTable_Loading : CSVData
{
    public bool tool_tip_check;
    public int tool_tip_min,
        tool_tip_max;

    public override bool IsIgnoreRegionKey => true;
}
