import { useState } from 'react';

import { plural } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

import { Board, type BoardList } from '../board/Board';
import { useBoardPoll } from '../board/useBoardPoll';
import { AdmissionCard } from './AdmissionCard';
import { type DeathWorklists, loadAdmissions, loadWorklists, type MortuaryAdmission } from './mortuary';
import { useReleaseChecks } from './useReleaseChecks';

export function MortuaryTab() {
  const [segment, setSegment] = useState<'worklist' | 'admissions'>('worklist');
  const worklists = useBoardPoll(loadWorklists, 60_000);
  const admissions = useBoardPoll(loadAdmissions, 60_000);
  const lists = worklists.data;
  const releaseOf = useReleaseChecks(lists?.paperwork);
  const inCare = lists?.inCare.length;
  const cardOf = (admission: MortuaryAdmission, place: number) => (
    <AdmissionCard key={admission.id || place} admission={admission} release={releaseOf(admission)} />
  );

  const worklist: BoardList = {
    of: worklists,
    lead: lists && !!inCare && <Paperwork {...lists} />,
    cards: lists?.inCare.map(cardOf),
    empty: {
      title: 'Nobody is currently in our care',
      description: 'People admitted to the mortuary and not yet released appear here.',
    },
  };
  const register: BoardList = {
    of: admissions,
    cards: admissions.data?.map(cardOf),
    empty: {
      title: 'No admissions on record',
      description: "Everyone admitted to and released from this facility's mortuary appears here.",
    },
  };

  return (
    <Board
      context="Mortuary"
      liveLabel="in care"
      main={worklists}
      stats={{ 'In our care': inCare, 'Coroner cases': lists?.coronerCases }}
      metrics={[
        { label: 'In our care', value: inCare, alarm: 'primary' },
        { label: 'Awaiting certificate', value: lists?.pendingCertifications, alarm: 'warning' },
        { label: 'Registrar overdue', value: lists?.overdueNotifications, alarm: 'danger' },
      ]}
      tabs={{
        options: [
          { value: 'worklist', label: 'Worklist', badge: inCare },
          { value: 'admissions', label: 'Admissions' },
        ],
        value: segment,
        onChange: setSegment,
      }}
      list={segment === 'worklist' ? worklist : register}
      skeletons={3}
      scoped="Mortuary records are"
      handoff={{
        description:
          "Admitting someone to the mortuary, recording a custody handover, and releasing to a family — including the claimant's identification — are completed on the web dashboard, along with death verification, the cause-of-death certificate, coroner referrals and registrar notification.",
      }}
    />
  );
}

function Paperwork({ pendingCertifications: unsigned, overdueNotifications: overdue, coronerCases }: DeathWorklists) {
  if (!unsigned && !overdue && !coronerCases) return null;
  return (
    <Card title="Outstanding paperwork" gap="xs">
      <Caption text={unsigned > 0 && `${plural(unsigned, 'death')} awaiting a signed cause-of-death certificate`} />
      <Caption tone="warning" text={overdue > 0 && `${plural(overdue, 'registrar notification')} past due`} />
      <Caption text={coronerCases > 0 && `${plural(coronerCases, 'coroner referral')} still open`} />
      <Text variant="caption">
        Each of these can hold a release. Tap a record below to see exactly which conditions are outstanding.
      </Text>
    </Card>
  );
}
