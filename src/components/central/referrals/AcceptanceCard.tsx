import { useState } from 'react';

import { referralMarketplaceApi } from '@/core/api/endpoints/referrals';
import { fieldsOf, present } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { SkeletonCard } from '@/ui/SkeletonCard';

/** Whether referrals to this facility are looked at first, or taken as they come. */
export function AcceptanceCard() {
  const preference = usePoll(() => referralMarketplaceApi.getPreferences().then(autoAcceptOf), { interval: 60_000 });
  const [saved, setSaved] = useState(false);
  const { run, busy } = useAction();
  const isOn = preference.data ?? saved;

  const change = (wanted: boolean) =>
    run('change', () => referralMarketplaceApi.updatePreferences({ auto_accept: wanted }), {
      ok: wanted
        ? 'Auto-accept ON — new directed referrals join open bookings immediately'
        : 'Review mode ON — you will review each referral before accepting',
      fail: 'Could not update acceptance preferences',
      buzz: 'success',
      then: (answer) => {
        const now = autoAcceptOf(answer) ?? wanted;
        setSaved(now);
        preference.update(() => now);
      },
      refresh: preference.refresh,
    });

  if (preference.data === undefined) {
    if (!preference.error) return <SkeletonCard lines={0} />;
    return (
      <Notice
        tone="warning"
        text="Whether referrals are accepted automatically could not be read."
        button={{ label: 'Try again', onPress: () => void preference.refresh(), loading: preference.loading }}
      />
    );
  }
  return (
    <Card rows>
      <SwitchRow
        title={isOn ? 'Auto-accept' : 'Review mode'}
        note={
          isOn
            ? 'Directed referrals are accepted into open bookings automatically.'
            : 'You review each referral, then accept or decline.'
        }
        isOn={isOn}
        disabled={busy()}
        onChange={change}
      />
    </Card>
  );
}

/** Null when the answer doesn't say. */
function autoAcceptOf(answer: unknown): boolean | null {
  const preferences = fieldsOf(fieldsOf(answer).data ?? answer);
  const flag = present(preferences.autoAccept, preferences.auto_accept);
  return flag === undefined ? null : Boolean(flag);
}
