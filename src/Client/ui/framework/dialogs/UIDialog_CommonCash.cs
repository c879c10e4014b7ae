/*
 * Enabling it sets up the blur camera, and SetAmount fills in the picture, the description and the
 * amount.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Beside a <see cref="UIDialog"/>: says what the sale of a hero brings.</summary>
public sealed class UIDialog_CommonCash : UIBaseCtrl
{
    public Sprite cashMarkSprite;
    public Label cashNumber,
        costDescLabel;

    public override void OnEnabled() => SetBlurCamera();

    public void SetAmount(int imageId, int amount)
    {
        UGameStatices.SetImage(imageId, cashMarkSprite);
        costDescLabel.Text = Tables.GetGameStringTableText(UStringDefine.EStrID.SellCostDesc);
        // N0 groups the digits by the current culture: 12500 reads 12,500 in English.
        cashNumber.Text = amount.ToString("N0");
        StartNumbering(amount, 0, cashNumber);
    }
}
