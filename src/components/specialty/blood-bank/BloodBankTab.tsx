import { useState } from 'react';

import { formatDateTime, timeAgo } from '@/core/rules/time';
import { dots, labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { type Remark, Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { Across, Board, type BoardList } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import {
  awaitsScreening,
  datedAt,
  type DatedUnit,
  isAvailable,
  isExpired,
  isExpiring,
  loadUnits,
  needingAttention,
} from './bloodStock';
import { type ColdChainLog, loadColdChain } from './coldChain';
import { StockByGroup } from './StockByGroup';
import { TemperatureSheet } from './TemperatureSheet';

export function BloodBankTab() {
  const [tab, setTab] = useState<'stock' | 'cold-chain'>('stock');
  const [isLogging, setLogging] = useState(false);
  const units = useBoardPoll(loadUnits, 60_000);
  const coldChain = useBoardPoll(loadColdChain, 60_000);
  const now = useNow(60_000);
  const held = units.data?.map(datedAt(now));
  const available = countWhere(held, isAvailable);
  const expiring = countWhere(held, isExpiring);

  const stock: BoardList = {
    of: units,
    cards: held?.length ? stockCards(held) : [],
    empty: {
      emoji: '🩸',
      title: 'No units on file',
      description: 'Collected, screened and available units for this facility appear here.',
    },
  };
  const readings: BoardList = {
    of: coldChain,
    lead: <ColdChainRound onLog={() => setLogging(true)} />,
    cards: coldChain.data?.map((log) => <LogCard key={log.id} log={log} />),
    empty: {
      emoji: '🌡️',
      title: 'No readings logged',
      description: "Temperature readings for this facility's storage equipment appear here.",
    },
  };

  return (
    <>
      <Board
        context="Blood bank"
        liveLabel="bench view"
        main={units}
        stats={{ Available: available, 'Expiring ≤3d': expiring }}
        metrics={[
          { label: 'Available', value: available, alarm: 'primary' },
          { label: 'In screening', value: countWhere(held, awaitsScreening), alarm: 'accent' },
          { label: 'Expired', value: countWhere(held, isExpired), alarm: 'danger' },
        ]}
        tabs={{
          options: [
            { value: 'stock', label: 'Stock', badge: expiring },
            { value: 'cold-chain', label: 'Cold chain' },
          ],
          value: tab,
          onChange: setTab,
        }}
        list={tab === 'stock' ? stock : readings}
        scoped="Blood stock is"
        handoff={{
          description:
            'TTI screening results, unit labelling, crossmatch and issue, the life-threat override, and the statutory registers (donors, donations, TTI screening, crossmatches, issues, reactions) are handled on the web dashboard.',
        }}
      />
      <TemperatureSheet visible={isLogging} onClose={() => setLogging(false)} refresh={coldChain.refresh} />
    </>
  );
}

function stockCards(units: DatedUnit[]) {
  const urgent = needingAttention(units).map((unit) => <UnitCard key={unit.id} unit={unit} />);
  const heading = urgent.length ? [<Across key="attention" heading="Needs attention" />] : [];
  return [
    <Across key="groups">
      <StockByGroup units={units} />
    </Across>,
    ...heading,
    ...urgent,
  ];
}

const UNIT_TONES = { quarantined: 'danger', available: 'success' } as const;

function UnitCard({ unit }: { unit: DatedUnit }) {
  const now = useNow(60_000);
  const status = unit.status ?? 'collected';
  return (
    <BoardCard
      title={dots(unit.group, unit.component)}
      subtitle={unit.din}
      badge={
        <StatusBadge status={status} tone={isExpired(unit) ? 'danger' : labelOf(UNIT_TONES, status, 'info' as const)} />
      }
    >
      <Remarks
        of={[
          expiryOf(unit),
          awaitsScreening({ ...unit, status }) && 'TTI screening outstanding',
          unit.quarantineReason && { text: unit.quarantineReason, tone: 'danger' },
          unit.collectedAt && `Collected ${timeAgo(unit.collectedAt, now)}`,
        ]}
      />
    </BoardCard>
  );
}

function expiryOf({ daysLeft }: DatedUnit): Remark {
  if (daysLeft === undefined) return undefined;
  if (daysLeft < 0) return { text: 'Expired', tone: 'danger' };
  return { text: daysLeft ? `Expires in ${daysLeft}d` : 'Expires today', tone: 'warning' };
}

const ColdChainRound = ({ onLog }: { onLog: () => void }) => (
  <Card title="Cold-chain round">
    <Caption text="Log a reading at the fridge, freezer or platelet incubator. Your name and the time are recorded with it." />
    <Button label="Log a temperature" onPress={onLog} />
  </Card>
);

const LogCard = ({ log: { equipment, recordedAt, celsius, breach, note } }: { log: ColdChainLog }) => (
  <BoardCard
    title={equipment}
    subtitle={formatDateTime(recordedAt) || 'Time not recorded'}
    badge={
      <Row>
        {celsius !== undefined && (
          <Text strong tone={breach === 'danger' ? 'danger' : undefined}>{`${celsius}°C`}</Text>
        )}
        {breach && <StatusBadge label="Out of range" tone={breach} />}
      </Row>
    }
  >
    <Caption text={note} />
  </BoardCard>
);
