import { useState } from 'react';

import { QuenmaraRemoteDoctorSheet } from '@/components/consult/referrals/QuenmaraRemoteDoctorSheet';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';

import { Across, Board, type BoardList } from '../board/Board';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { AncContactSheet } from './AncContactSheet';
import { LabourCard } from './LabourCard';
import {
  type AncFilter,
  loadMaternityBoard,
  loadOverdueContacts,
  loadPregnancies,
  type MaternityBoard,
} from './maternityBoard';
import { OverdueContactCard } from './OverdueContactCard';
import { needsAttention, type PregnancyRecord, withRegistered } from './pregnancy';
import { PregnancyChartSheet } from './PregnancyChartSheet';
import { PregnancyRow } from './PregnancyRow';
import { RegisterPregnancySheet } from './RegisterPregnancySheet';

const FILTERS = [
  { value: 'active', label: 'Active' },
  { value: 'all', label: 'All Pregnancies' },
] as const;

export function MaternityTab() {
  const facilityId = useFacilityId();
  const [segment, setSegment] = useState<'board' | 'anc' | 'postnatal'>('board');
  const [filter, setFilter] = useState<AncFilter>('active');
  const [registered, setRegistered] = useState<PregnancyRecord[]>([]);
  const [isRegistering, setRegistering] = useState(false);
  const [charted, setCharted] = useState<PregnancyRecord>();
  const [visiting, setVisiting] = useState<PregnancyRecord>();
  const [calling, setCalling] = useState<{ about?: PregnancyRecord }>();
  const board = useBoardPoll(loadMaternityBoard, 60_000);
  const register = useBoardPoll((id) => loadPregnancies(id, filter), 60_000, { enabled: segment === 'anc', filter });
  const postnatal = useBoardPoll(loadOverdueContacts, 60_000, { enabled: segment === 'postnatal' });

  const pregnancies = withRegistered(registered, register.data ?? []);
  const inLabour = board.data?.labours.length;
  const overdue = postnatal.data?.length;
  const refresh = () => Promise.all([board.refresh(), register.refresh()]);
  const actions = (
    <Row equal={170}>
      <Button label="+ Register Pregnancy" size="sm" onPress={() => setRegistering(true)} />
      <Button label="🌐 24/7 Doctor" variant="outline" size="sm" onPress={() => setCalling({})} />
    </Row>
  );

  const lists: Record<typeof segment, BoardList> = {
    board: {
      of: board,
      cards: board.data && attentionCards(board.data, setCharted),
      empty: {
        emoji: '🤰',
        title: 'Nothing needs attention',
        description: 'Overdue ANC contacts, high-risk pregnancies and women in labour appear here.',
      },
    },
    anc: {
      // Who has just been registered is there before the register has answered.
      of:
        registered.length && !register.data
          ? { ...register, data: [], loading: false, stale: !!register.error }
          : register,
      lead: (
        <>
          <SegmentedTabs options={FILTERS} value={filter} onChange={setFilter} />
          {actions}
        </>
      ),
      cards: pregnancies.map((pregnancy, place) => (
        <PregnancyRow
          key={pregnancy.id ?? place}
          pregnancy={pregnancy}
          onOpen={setCharted}
          actions={
            <Row equal={160}>
              <Button label="Record ANC Visit" variant="secondary" size="sm" onPress={() => setVisiting(pregnancy)} />
              <Button
                label="🌐 24/7 Doctor"
                variant="outline"
                size="sm"
                onPress={() => setCalling({ about: pregnancy })}
              />
            </Row>
          }
        />
      )),
      empty: {
        emoji: '📋',
        title: 'No pregnancies in this view',
        description: 'Women registered for antenatal care at this facility appear here.',
      },
    },
    postnatal: {
      of: postnatal,
      cards: postnatal.data?.map((contact) => <OverdueContactCard key={contact.id} contact={contact} />),
      empty: {
        emoji: '👶',
        title: 'No overdue postnatal contacts',
        description: 'Scheduled mother and baby contacts past their WHO attendance window appear here.',
      },
    },
  };

  return (
    <>
      <Board
        context="Maternity"
        liveLabel="ANC + labour board"
        main={board}
        isSummary
        stats={{ 'On ANC register': board.data?.pregnancies.length, 'In labour': inLabour }}
        metrics={[
          {
            label: 'High risk',
            value: countWhere(board.data?.pregnancies, ({ isHighRisk }) => isHighRisk),
            alarm: 'danger',
          },
          { label: 'In labour', value: inLabour, alarm: 'warning' },
          {
            label: 'PNC overdue',
            value: overdue,
            alarm: 'warning',
            hint: postnatal.data ? undefined : 'Open Postnatal',
          },
        ]}
        tabs={{
          options: [
            { value: 'board', label: 'Board', badge: countWhere(board.data?.pregnancies, needsAttention) },
            { value: 'anc', label: 'ANC' },
            { value: 'postnatal', label: 'Postnatal', badge: overdue },
          ],
          value: segment,
          onChange: setSegment,
        }}
        list={lists[segment]}
        skeletons={3}
        keepsCards
        scoped="The maternity register is"
        footer={
          <Card title="Maternity & Remote Doctor Actions" gap="md">
            {actions}
          </Card>
        }
        handoff={{
          path: '/maternity',
          description: 'Full partograph timelines and MPDSR archive reports are also available on the web console.',
        }}
      />
      {isRegistering && (
        <RegisterPregnancySheet
          onClose={() => setRegistering(false)}
          refresh={refresh}
          onRegistered={(pregnancy) => {
            if (pregnancy) setRegistered((now) => [pregnancy, ...now]);
            setSegment('anc');
          }}
        />
      )}
      {visiting && (
        <AncContactSheet
          // The next contact's number is the register's, as it is now.
          pregnancy={pregnancies.find(({ id }) => id && id === visiting.id) ?? visiting}
          refresh={refresh}
          onClose={() => setVisiting(undefined)}
        />
      )}
      {charted && <PregnancyChartSheet key={charted.chartId} tapped={charted} onClose={() => setCharted(undefined)} />}
      <QuenmaraRemoteDoctorSheet
        visible={!!calling}
        onClose={() => setCalling(undefined)}
        facilityId={facilityId}
        patientId={calling?.about?.patientId}
        patientName={calling?.about?.name}
        defaultReason={
          calling?.about ? `Maternity / ANC review for ${calling.about.name}` : 'Maternity & ANC remote doctor review'
        }
      />
    </>
  );
}

function attentionCards({ pregnancies, labours }: MaternityBoard, onOpen: (pregnancy: PregnancyRecord) => void) {
  const urgent = pregnancies
    .filter(needsAttention)
    .map((pregnancy, place) => <PregnancyRow key={pregnancy.id ?? place} pregnancy={pregnancy} onOpen={onOpen} />);
  const labouring = [
    <Across key="labouring" heading="In labour now" />,
    ...labours.map((labour) => <LabourCard key={labour.id} labour={labour} />),
    <Across key="labour-tab">
      <Caption text="The Labour tab carries the live board and observation entry." />
    </Across>,
  ];
  return [
    ...(urgent.length ? [<Across key="attention" heading="Needs attention" />, ...urgent] : []),
    ...(labours.length ? labouring : []),
  ];
}
