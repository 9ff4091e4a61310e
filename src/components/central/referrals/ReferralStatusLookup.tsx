import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { referralLookupApi } from '@/core/api/endpoints/referrals';
import { formatDateTime } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { ListState } from '@/ui/lists/ListState';
import { Screen } from '@/ui/screens/Screen';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { StatusBadge } from '@/ui/StatusBadge';

import { useLookup } from '../useLookup';
import { buildReferralLookupQuery, LOOKUP_KIND_LABEL, referralStatusText, type ReferralLookupKind } from './lookup';
import { readReferrals, type Referral } from './referrals';

const KINDS = [
  { value: 'reference', label: 'Reference' },
  { value: 'mrn', label: 'MRN' },
  { value: 'phone', label: 'Phone' },
] as const;

const EXAMPLES = { reference: 'QNM-REF-2026-…', mrn: 'QNM-MRN-…', phone: '0803 555 0100' };

interface Asked {
  kind: ReferralLookupKind;
  typed: string;
}

const NOTHING_ASKED: Asked = { kind: 'reference', typed: '' };

const findReferrals = async ({ kind, typed }: Asked) =>
  readReferrals(await referralLookupApi.lookup({ ...buildReferralLookupQuery(kind, typed).query }));

/** Tells a caller where a referral stands, and nothing clinical. */
export function ReferralStatusLookup() {
  const [kind, setKind] = useState<ReferralLookupKind>('reference');
  const [typed, setTyped] = useState('');
  const [problem, setProblem] = useState<string>();
  const { asked, found, lookUp } = useLookup(findReferrals, NOTHING_ASKED, 'The referral lookup failed.');

  const ask = async () => {
    const { problem: fault } = buildReferralLookupQuery(kind, typed);
    setProblem(fault);
    if (!fault) lookUp({ kind, typed });
  };
  const choose = (chosen: ReferralLookupKind) => {
    setKind(chosen);
    setProblem(undefined);
  };

  // A former caller's referral doesn't stand under the next caller's number.
  const isAsked = asked?.typed === typed;
  return (
    <Screen
      scroll
      gap="md"
      title="Referral status"
      subtitle="Look up a patient's referral"
      headerRight={<HeaderActions />}
    >
      <SegmentedTabs options={KINDS} value={kind} onChange={choose} />
      <Input
        label={LOOKUP_KIND_LABEL[kind]}
        placeholder={`For example ${EXAMPLES[kind]}`}
        error={problem}
        keyboardType={kind === 'phone' ? 'phone-pad' : 'default'}
        autoCapitalize={kind === 'phone' ? 'none' : 'characters'}
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={ask}
      />
      <Button label="Look up" loading={found.loading && isAsked} onPress={ask} />
      <Caption
        text={
          !asked && 'Shows the referral reference, status, facilities and dates. Clinical details are not shown here.'
        }
      />
      {asked && isAsked && !found.accessError?.silent && (
        <ListState
          of={{ ...found, refresh: ask }}
          isEmpty={!found.data?.length}
          skeletons={2}
          failAlways={`${found.error?.message} Your search was not completed.`}
          empty={{
            emoji: '🔎',
            title: 'No referrals found',
            description: `Nothing matched that ${LOOKUP_KIND_LABEL[asked.kind].toLowerCase()}. Check it with the caller and try again.`,
          }}
        >
          {found.data?.map((referral) => (
            <StatusCard key={referral.id} referral={referral} />
          ))}
        </ListState>
      )}
    </Screen>
  );
}

function StatusCard({ referral }: { referral: Referral }) {
  const { reference, fromFacilityName, toFacilityName, openReferral, status } = referral;
  const to = toFacilityName || (openReferral ? 'any facility (open referral)' : 'unknown facility');
  const times = {
    Sent: referral.sentAt,
    Accepted: referral.acceptedAt,
    Completed: referral.completedAt,
    'Last update': referral.updatedAt,
  };
  return (
    <Card gap="xs">
      <CardHead title={reference || 'No reference'} caption={`From ${fromFacilityName || 'unknown facility'} to ${to}`}>
        <StatusBadge status={status} label={referralStatusText(referral)} />
      </CardHead>
      {Object.entries(times).map(([what, time]) => (
        <Caption key={what} text={!!time && `${what} ${formatDateTime(time)}`} />
      ))}
    </Card>
  );
}
