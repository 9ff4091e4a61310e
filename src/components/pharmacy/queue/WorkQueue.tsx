import { type ReactNode, useState } from 'react';

import { CredentialRequiredCard } from '@/components/account/credentials/CredentialRequiredCard';
import { useCredentialGate } from '@/components/account/credentials/useCredentialGate';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import type { ReadResult } from '@/core/data/useReading';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/lists/PairedList';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { type Tile, Tiles } from '@/ui/Tiles';

import type { Parcel } from '../parcel';
import { ScriptRow } from './ScriptRow';
import { sortOut } from './workList';

interface WorkQueueProps {
  desk: keyof typeof DESKS;
  queue: ReadResult<Prescription[]>;
  parcels?: Record<string, Parcel>;
  place: string;
  /** Beside the count of what waits. */
  tiles: (pending?: Prescription[]) => Tile[];
  /** Above the tabs. */
  children?: ReactNode;
}

export function WorkQueue({ desk, queue, parcels, place, tiles, children }: WorkQueueProps) {
  const words = DESKS[desk];
  const licence = useCredentialGate();
  const [tab, setTab] = useState<'pending' | 'history'>('pending');
  const lists = queue.data && sortOut(queue.data, desk);
  const waiting = lists?.pending.length;
  return (
    <PairedList
      data={lists?.[tab] ?? []}
      keyExtractor={({ id }, place) => id || String(place)}
      state={{
        of: queue,
        skeletons: 4,
        whenRefused: 'banner',
        empty: tab === 'pending' ? words.empty : NO_HISTORY,
      }}
      renderItem={({ item }) => <ScriptRow prescription={item} job={parcels?.[item.id]} />}
      ListHeaderComponent={
        <Stack bottom="md">
          <CredentialRequiredCard state={licence} />
          <WorkHeader
            context={words.context}
            live={!!waiting && !queue.stale}
            liveLabel={words.live}
            stats={{ [words.work]: waiting, Processed: lists?.history.length }}
          />
          <Card>
            <CardHead title={place} caption={words.duty} />
          </Card>
          <Tiles tiles={[{ label: words.work, tone: 'primary', value: waiting }, ...tiles(lists?.pending)]} />
          {children}
          <SegmentedTabs
            value={tab}
            onChange={setTab}
            options={[
              { value: 'pending', label: words.work, badge: waiting },
              { value: 'history', label: 'History' },
            ]}
          />
        </Stack>
      }
    />
  );
}

const DESKS = {
  central: {
    context: 'Central clinical review & PPMV coordination',
    live: 'awaiting clinical review',
    work: 'To review',
    duty: 'Quenmara Central does not hold stock or dispense. Review safety checks, coordinate options, and route approved prescriptions to the local site pharmacy or PPMV.',
    empty: {
      emoji: '✅',
      title: 'Nothing to review',
      description: 'New prescriptions awaiting clinical safety review will appear here.',
    },
  },
  site: {
    context: 'Site pharmacy / PPMV dispensing queue',
    live: 'incoming to dispense',
    work: 'To dispense',
    duty: 'Confirm stock, prepare, and dispense medications that have cleared clinical review (or OTC fast-track) at your site.',
    empty: {
      emoji: '✅',
      title: 'Nothing to dispense',
      description: 'Approved prescriptions routed to your site will appear here.',
    },
  },
};

const NO_HISTORY = {
  emoji: '℞',
  title: 'No history yet',
  description: 'Completed and closed prescriptions live here.',
};
