import { router } from 'expo-router';

import { financeFacilityId } from '@/components/shell/facility-choice/financeCaps';
import { useFinanceFacility } from '@/components/shell/facility-choice/useFinanceFacility';
import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { facilityBillingApi } from '@/core/api/endpoints/facilityBilling';
import { DEFAULT_PAY_LATER_FEE_LABEL, DEFAULT_UPFRONT_DISCOUNT_LABEL } from '@/core/rules/pricing/payLater';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { briefly } from '@/ui/sending/briefly';
import { Stack } from '@/ui/Stack';

import {
  creditBody,
  creditFault,
  readCreditSettings,
  type CreditSettings,
  type TypedAdjustment,
} from './creditSettings';
import { useEdits } from './useEdits';
import { useInstantSetting } from './useInstantSetting';

const RELEASE_MODES = [
  { value: 'allow_with_balance_due', label: 'Allow w/ Balance Due' },
  { value: 'require_override_or_settlement', label: 'Require Override or Settlement' },
] as const;

interface CreditPolicyCardProps {
  facilityId: string;
  name?: string;
  stored: CreditSettings;
  onSaved: (credit: CreditSettings) => void;
  refresh: () => unknown;
}

export function CreditPolicyCard({ facilityId, name, stored, onSaved, refresh }: CreditPolicyCardProps) {
  const draftOf = (changed: Partial<CreditSettings>) => ({ ...stored, ...changed });
  const { edits, change, clear } = useEdits(draftOf);
  const draft = draftOf(edits);
  const { shown: switches, isSaving, save } = useInstantSetting(stored);

  /** Either switch saves the whole policy, with whatever else was changed. */
  const savePolicy = (switched?: Partial<CreditSettings>) => {
    const policy = { ...draft, ...switched };
    const send = async () => {
      const body = creditBody(policy);
      await facilityProfileApi.update(facilityId, body);
      onSaved(readCreditSettings(body));
      // Only a copy: the policy counts once the profile has it.
      await briefly(() => facilityBillingApi.updateConfig(facilityId, body));
    };
    return save(policy, send, {
      check: () => creditFault(policy),
      ok: 'Credit & Pay-Later policy saved',
      fail: 'Could not update credit policy',
      then: clear,
      refresh,
    });
  };

  // Somebody with a site of their own sees that one's money alone.
  const hasCreditBook = useAuthStore(({ user }) => financeFacilityId(user, { facilityId }) === facilityId);
  /** This site's, whichever one money was last looked at. */
  const openCreditBook = () => {
    useFinanceFacility.getState().choose({ facilityId, name });
    router.push('/facility/credit-book');
  };
  return (
    <Card gap="md">
      <CardHead
        title="📒 Credit & Pay-Later Policy"
        caption="Allow deferred billing / pay-later at point of service and track outstanding balances in the facility Credit Book."
      />
      <SmallButtons
        buttons={[hasCreditBook && { label: 'Open Credit Book →', variant: 'outline', onPress: openCreditBook }]}
      />
      <SwitchRow
        title="Enable Facility Credit"
        note="Master gate for credit & deferred balances"
        isOn={switches.creditEnabled}
        disabled={isSaving}
        onChange={(creditEnabled) => savePolicy({ creditEnabled })}
      />
      <SwitchRow
        title="Allow Retail Pay-Later"
        note="Zero or partial upfront deposit at counter/desk"
        isOn={switches.payLaterAllowed}
        disabled={isSaving || !switches.creditEnabled}
        onChange={(payLaterAllowed) => savePolicy({ payLaterAllowed })}
      />
      <Input
        label="Default Patient Credit Limit (₦, 0 = Uncapped)"
        placeholder="0"
        keyboardType="numeric"
        value={draft.limit}
        onChangeText={(limit) => change({ limit })}
      />
      <Choices
        label="Report / Result Release Mode on Unpaid Credit"
        options={RELEASE_MODES}
        value={draft.releaseMode}
        onChange={(releaseMode) => change({ releaseMode })}
      />
      <Divider />
      <Adjustment words={FEE} typed={draft.fee} onChange={(fee) => change({ fee })} />
      {draft.fee.mode !== 'none' && (
        <SwitchRow
          title="Allow Per-Invoice Fee Waiver"
          note="Let staff waive this fee per invoice at checkout"
          isOn={draft.allowsWaiver}
          onChange={(allowsWaiver) => change({ allowsWaiver })}
        />
      )}
      <Adjustment words={DISCOUNT} typed={draft.discount} onChange={(discount) => change({ discount })} />
      <Button
        label={isSaving ? 'Saving…' : 'Save Credit Policy'}
        size="sm"
        loading={isSaving}
        onPress={() => savePolicy()}
      />
    </Card>
  );
}

const FEE = {
  title: 'Deferred Billing Admin Fee (One-Time Flat · ₦0 Quenmara Cut)',
  note: 'Never compounded on overdue balances. 100% accrues to your facility.',
  none: 'None (₦0)',
  percent: 'Flat %',
  value: 'Pay-Later Fee',
  label: 'Fee Line Label',
  usualLabel: DEFAULT_PAY_LATER_FEE_LABEL,
};

const DISCOUNT = {
  title: 'Upfront Payment Discount',
  note: '',
  none: 'None',
  percent: 'Percent %',
  value: 'Upfront Discount',
  label: 'Discount Label',
  usualLabel: DEFAULT_UPFRONT_DISCOUNT_LABEL,
};

interface AdjustmentProps {
  words: typeof FEE;
  typed: TypedAdjustment;
  onChange: (typed: TypedAdjustment) => void;
}

function Adjustment({ words, typed, onChange }: AdjustmentProps) {
  const modes = [
    { value: 'none', label: words.none },
    { value: 'flat_kobo', label: 'Flat ₦' },
    { value: 'flat_percent', label: words.percent },
  ] as const;
  // A fee of ₦500 must not become one of 500 percent.
  const choose = (mode: TypedAdjustment['mode']) =>
    onChange({ ...typed, mode, value: mode === typed.mode ? typed.value : '' });
  return (
    <Stack>
      <Choices label={words.title} options={modes} value={typed.mode} onChange={choose} />
      <Caption text={words.note} />
      {typed.mode !== 'none' && (
        <>
          <Input
            label={`${words.value} (${typed.mode === 'flat_percent' ? '%' : '₦'})`}
            placeholder="0"
            keyboardType="numeric"
            value={typed.value}
            onChangeText={(value) => onChange({ ...typed, value })}
          />
          <Input
            label={words.label}
            placeholder={words.usualLabel}
            value={typed.label}
            onChangeText={(label) => onChange({ ...typed, label })}
          />
        </>
      )}
    </Stack>
  );
}
