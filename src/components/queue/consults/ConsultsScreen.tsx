import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Choices, type Choice } from '@/ui/fields/Choices';
import { SearchBar } from '@/ui/fields/SearchBar';
import { Freshness } from '@/ui/Freshness';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { fetchOwnConsultationRows, isHeldBy } from '../queueRow';
import { PendingRefillsButton } from '../refills/PendingRefillsButton';
import { loadPendingRefills } from '../refills/refills';
import { useCanManageRefills } from '../refills/useRefillDesk';
import { ConsultCard } from './ConsultCard';
import { findConsults, inSegment, type Segment, type SortKey } from './consultList';

/** The doctor's own consultations, open and past. */
export function ConsultsScreen() {
  const doctorId = useAuthStore(({ user }) => userIdOf(user));
  const consults = useCachedQuery('pro.consults.myConsultations', fetchOwnConsultationRows, {
    interval: POLL_INTERVALS.queue,
  });
  const refills = useLoad(useCanManageRefills() ? 'refills' : null, () => loadPendingRefills(20));
  const [search, setSearch] = useState('');
  const [segment, setSegment] = useState<Segment>('active');
  const [sortKey, setSortKey] = useState<SortKey>('date');

  const own = consults.data?.filter((row) => isHeldBy(row, doctorId)) ?? [];
  const [title, description] = search ? NO_MATCH : NONE[segment];
  return (
    <PairedList
      title="My consults"
      headerRight={<HeaderActions />}
      data={findConsults(own, search, segment, sortKey)}
      state={{
        // What a search or a tab leaves empty is no failure: how old the rows are stands above.
        of: own.length ? { ...consults, error: null } : consults,
        empty: { emoji: '🩺', title, description },
        whenStale: 'nothing',
        whenRefused: 'banner',
      }}
      keyExtractor={({ id }, place) => id || String(place)}
      renderItem={({ item }) => <ConsultCard row={item} />}
      ListHeaderComponent={
        <Stack bottom="md">
          <Freshness of={consults} offline="You're offline — showing last synced consults" isShown={own.length > 0} />
          <SearchBar value={search} onChangeText={setSearch} placeholder="Search by patient name…" />
          <SegmentedTabs
            options={SEGMENTS.map((one) => ({ ...one, badge: inSegment(own, one.value).length }))}
            value={segment}
            onChange={setSegment}
          />
          <Row equal={260} align="end">
            <Choices
              label="Sort by:"
              options={SORT_KEYS}
              value={sortKey}
              onChange={(key: SortKey) => setSortKey(key)}
            />
            <PendingRefillsButton label="Pending Refills" refills={refills} onAddendumSaved={consults.refresh} />
          </Row>
        </Stack>
      }
    />
  );
}

const SEGMENTS: Choice<Segment>[] = [
  { value: 'active', label: 'Active' },
  { value: 'completed', label: 'Completed' },
  { value: 'all', label: 'All' },
];

const SORT_KEYS: Choice<SortKey>[] = [
  { value: 'date', label: 'Date' },
  { value: 'status', label: 'Status' },
  { value: 'patient', label: 'Patient' },
];

const NO_MATCH = ['No matching consults', 'Try a different patient name.'] as const;

const NONE = {
  active: ['No active consults', 'Claim a patient from the Queue tab to get started.'],
  completed: ['Nothing completed yet', 'Completed consults will be archived here.'],
  all: ['No consults', 'Completed consults will be archived here.'],
} as const;
