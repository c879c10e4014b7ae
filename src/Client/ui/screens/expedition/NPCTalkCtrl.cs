/*
 * Gives the hero at the side a text, a name and a figure that suit the place the player is looking
 * at. SetTalkState turns the screen's toggle into a place and then redraws all three. The place
 * has to be set first, since Lines filters the talk table by it.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>The hero at the screen's side, who has a word for each of its places.</summary>
public sealed class NPCTalkCtrl : UIBaseCtrl
{
    /// <summary>
    /// The numbers are compared with the place column of the talk table, so they can't be changed
    /// alone.
    /// </summary>
    public enum TALK_PLACE_TYPE
    {
        Lobby = 1,
        Airship,
        Resource,
    }

    /// <summary>
    /// Indexes npcRoot.
    /// </summary>
    public enum NPC_TYPE
    {
        Captain,
        Employee,
    }

    public SceneObject rootView;

    /// <summary>By <see cref="NPC_TYPE"/>.</summary>
    public SceneObject[] npcRoot;

    /// <summary>The figures of which one is drawn.</summary>
    public SceneObject[] npcCaptainRoot,
        npcEmployeeRoot;
    public Label talkDescLabel,
        helperNameLabel;
    public Typewriter talkTypewriter;

    TALK_PLACE_TYPE currentTalkType = TALK_PLACE_TYPE.Lobby;

    /// <summary>
    /// Filters the table anew at each reading, so it follows currentTalkType at once.
    /// </summary>
    List<UTable_ExpeditionTalk> Lines => Tables.GetExpeditionTalkTableList().FindAll(row => row.place == (int)currentTalkType);

    public void SetTalkState(Ctrl.MainCtrl.MAIN_TOGGLE_TYPE type)
    {
        currentTalkType = type switch
        {
            Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.AirShip => TALK_PLACE_TYPE.Airship,
            Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.Resource => TALK_PLACE_TYPE.Resource,
            Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.None => TALK_PLACE_TYPE.Lobby,
            _ => currentTalkType,
        };
        SetTalkDesc();
        SetNPCInfo();
        SetNPCChar();
    }

    void SetTalkDesc()
    {
        // A place without rows keeps the text that was there.
        if (Lines is not [var first, ..] lines)
            return;
        if (currentTalkType == TALK_PLACE_TYPE.Lobby)
            talkTypewriter.Enabled = true;
        // The running text is finished before the label changes, and the restart then types the
        // new one from its beginning.
        talkTypewriter.Finish();
        // Draws a text id from the first row's to the last row's. The upper bound is exclusive,
        // hence the + 1: rows from 700 to 703 give Int(700, 704). This needs rows in ascending
        // order and a text for each id between them.
        talkDescLabel.Text = Say(Rng.Int(first.place_ui_string, lines[^1].place_ui_string + 1));
        talkTypewriter.Restart();
    }

    void SetNPCInfo()
    {
        if (Lines is [var first, ..])
            helperNameLabel.Text = Say(first.unit_string);
    }

    void SetNPCChar()
    {
        // The employee speaks only for the houses; lobby and airship both get the captain.
        var speaker = currentTalkType == TALK_PLACE_TYPE.Resource ? NPC_TYPE.Employee : NPC_TYPE.Captain;
        var figures = speaker == NPC_TYPE.Employee ? npcEmployeeRoot : npcCaptainRoot;
        ShowOnly(npcRoot, (int)speaker);
        ShowOnly(figures, Rng.Int(0, figures.Length));
    }

    public void SetTutorailTalk() => talkDescLabel.Text = Say(TextKey.Expedition_NPC_Takl);

    /// <summary>While a tutorial runs, the hero speaks only in the steps that wait for the player.</summary>
    [Obsolete(Uncalled.SoFar)]
    public IEnumerator CheckTutorialState()
    {
        while (true)
        {
            if (Tables.GetTutorialFlowTable(Player.currentTutorialFlowID) is { } step)
            {
                // Interpolation makes text of the value, so that it can be compared with "0", the
                // one condition that silences the hero.
                var speaks = $"{step.next_step_condition}" != "0";
                if (speaks)
                {
                    SetNPCInfo();
                    SetNPCChar();
                    SetTutorailTalk();
                }
                rootView.SetActive(speaks);
            }
            // Tested after the step, so the current step is applied at least once.
            if (!Player.isTutorialRunning)
                break;
            yield return null;
        }
        if (Player.currentTutorialID == ResourceTutorial)
            SetTalkState(Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.Resource);
        rootView.SetActive(true);
    }

    const int ResourceTutorial = 391;
}
