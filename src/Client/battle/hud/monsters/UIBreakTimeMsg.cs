using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Counts the blows on broken monsters, and gives them a rank when the last of those breaks is over.</summary>
public class UIBreakTimeMsg : BattleSingle<UIBreakTimeMsg>
{
    const string StartClip = "UI_Animation_Ingame_BreakStart",
        ComboClip = "UI_Animation_Ingame_BreakCombo",
        DamageClip = "UI_Animation_Ingame_BreakDamageScale",
        ResultClip = "UI_Animation_Ingame_BreakResult",
        EndClip = "UI_Animation_Ingame_BreakEnd";

    /// <summary>The shown damage climbs by about so much in a usual frame.</summary>
    const float WEIGHT = 20;
    const int PulseEvery = 10;
    const float ResultSeconds = 1.5f;

    public Label lblComboRed,
        lblComboGreen,
        lblComboYellow,
        lblDmg,
        lblDmgScale;
    public SceneObject objCombo,
        objDamage;
    public SceneObject? objResult;
    public Sprite sprRank,
        sprRankAdd;
    public ClipPlayer aniCombo,
        aniDamage,
        aniResult;

    /// <summary>What each rank from the first on asks for: blows, and percent of the broken monsters' health.</summary>
    readonly List<int> comboGrade = [],
        damageGrade = [];
    long totalHpMax;
    int comboCnt4Boss,
        damageNext;
    bool startBreakMsg,
        updateDuration;

    /// <summary>Seconds left of the longest break.</summary>
    float duration;

    static bool HasMonsters => UGameplayInfo.instance is { SceneSpawnMonsters.Length: > 0 };

    public static UIBreakTimeMsg? Instance => instance;
    public ABossMonsterPawn? bossPawn { get; set; }
    public int comboCnt { get; private set; }
    public int damage { get; private set; }
    public bool showResult { get; private set; }

    public override void OnCreated()
    {
        base.OnCreated();
        Reset();
        for (var rank = BREAK_RANK.C; rank <= BREAK_RANK.SSS; rank++)
            if (Tables.GetBreakRankTable((int)rank) is { } row)
            {
                comboGrade.Add(row.condition_combo);
                damageGrade.Add(row.condition_damage);
            }
    }

    public override void OnFrame()
    {
        if (!updateDuration)
            return;
        duration -= UGameplayInfo.instance?.ActorDeltaTime ?? 0;
        // The last monster ends it early: the zone's end would come before the rank, which may be worth a star.
        if (duration >= 0 && HasMonsters)
            return;
        EndDuration();
        if (!showResult)
            ShowResult();
    }

    /// <summary>A result that was hidden halfway would never end, and block all later ones.</summary>
    public override void OnEnabled()
    {
        if (showResult)
            Close();
    }

    public void SetBossPawn(ABossMonsterPawn? pawn) => bossPawn = pawn;

    /// <summary>A monster has been broken for so many seconds.</summary>
    public void SetBreakTimeMsgInfo(APawn pawn, float duration)
    {
        SetHp(pawn.MyActorStat?.HealthPointMax ?? 0);
        SetDuration(duration);
    }

    public void SetHp(int hp) => totalHpMax += hp;

    public void SetDuration(float seconds)
    {
        updateDuration = true;
        duration = Math.Max(duration, seconds);
    }

    void EndDuration()
    {
        duration = 0;
        updateDuration = false;
    }

    /// <summary>While a result is shown, the new break waits for its end.</summary>
    public void StartBreakMsg()
    {
        startBreakMsg = showResult;
        if (showResult)
            return;
        objCombo.SetActive(true);
        objDamage.SetActive(true);
        aniResult.Play(StartClip);
    }

    public void Reset()
    {
        showResult = false;
        comboCnt = comboCnt4Boss = damage = damageNext = 0;
        ShowCombo();
        ShowDamage();
        objCombo.Transform.LocalPosition = Vector3.Zero;
        objDamage.Transform.LocalPosition = new Vector3(76, -80, 0);
        objCombo.SetActive(false);
        objDamage.SetActive(false);
        objResult?.SetActive(false);
    }

    // --- counting ---

    public void UpdateData(APawn pawn, int dmg)
    {
        comboCnt++;
        damage = int.CreateSaturating((long)damage + dmg);
        if (pawn is ABossMonsterPawn)
            comboCnt4Boss++;
        ShowCombo();
        StopTask(nameof(Cor_DrawDamage));
        StartTask(Cor_DrawDamage(), nameof(Cor_DrawDamage));
        if (comboCnt % PulseEvery != 0)
            return;
        if (!aniCombo.IsPlaying())
            aniCombo.Play(ComboClip);
        if (!aniDamage.IsPlaying())
            aniDamage.Play(DamageClip);
    }

    IEnumerator Cor_DrawDamage()
    {
        while (damageNext != damage)
        {
            if (Clock.Scale != 0)
            {
                var step = (long)(((UGameplayInfo.instance?.ActorDeltaTime ?? 0) * WEIGHT + WEIGHT) * Clock.UsualFrames);
                damageNext = (int)Math.Min(damage, damageNext + step);
                ShowDamage();
            }
            yield return null;
        }
    }

    void ShowCombo() => lblComboRed.Text = lblComboGreen.Text = lblComboYellow.Text = comboCnt.ToString();

    void ShowDamage() => lblDmg.Text = lblDmgScale.Text = damageNext.ToString();

    // --- the rank ---

    /// <summary>Does nothing while another break goes on, unless no monster is left.</summary>
    public virtual void ShowResult()
    {
        if (!HasMonsters)
            EndDuration();
        if (showResult || updateDuration)
            return;
        var rank = RankOf(percent: (float)damage / totalHpMax * 100);
        totalHpMax = 0;
        showResult = true;
        // A large sum would still be climbing when the panel closes.
        damageNext = damage;
        ShowDamage();
        if (UInGamePlayerData.instance is { } stage && stage.breakRank < rank)
            stage.breakRank = rank;
        foreach (var image in (Sprite[])[sprRank, sprRankAdd])
        {
            UGameStatices.SetImage(Tables.GetBreakRankTable((int)rank)?.break_rank_image_id ?? 0, image);
            image.MakePixelPerfect();
        }
        // A boss that has died has dropped its items, and lies in the pool.
        if (comboCnt4Boss != 0 && bossPawn.Lives() && bossPawn.Object.ActiveInHierarchy)
            bossPawn.SpawnDropItems();
        RestartTask(nameof(ShowTime));
        ReportQuest();
    }

    BREAK_RANK RankOf(float percent)
    {
        for (var i = comboGrade.Count - 1; i > 0; i--)
            if (comboCnt > comboGrade[i] || percent > damageGrade[i])
                return BREAK_RANK.C + i;
        return BREAK_RANK.C;
    }

    protected static void ReportQuest() => UIGTutoMgr.Instance?.QuestCheck(TutoGuide.TutoQuestTYpe.FullBreak);

    IEnumerator ShowTime()
    {
        while (aniCombo.IsPlaying(ComboClip) || aniDamage.IsPlaying(DamageClip))
            yield return null;
        objResult?.SetActive(true);
        aniCombo.Play(ResultClip);
        while (aniCombo.IsPlaying())
            yield return null;
        yield return Wait.Seconds(ResultSeconds);
        aniResult.Play(EndClip);
        while (aniResult.IsPlaying())
            yield return null;
        Close();
    }

    void Close()
    {
        Reset();
        // The break that waited may have ended too, and then nothing would close the panel.
        if (startBreakMsg && updateDuration && UInGamePlayerData.instance is not { IsGameplayOver: true })
            StartBreakMsg();
    }
}

/// <summary>In the tutorial every request for a result counts for the guide, shown or not.</summary>
public sealed class UIBreakTimeMsg_Tuto : UIBreakTimeMsg
{
    public override void ShowResult()
    {
        base.ShowResult();
        ReportQuest();
    }
}
