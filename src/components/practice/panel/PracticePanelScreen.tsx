import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import type { EmptyStateProps } from '@/ui/EmptyState';
import type { Choice } from '@/ui/fields/Choices';
import { SearchBar } from '@/ui/fields/SearchBar';
import { Freshness } from '@/ui/Freshness';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { WithPractice } from '../WithPractice';
import { MemberCard } from './MemberCard';
import { loadPanelPage, PAGE_SIZE, type PanelQuery } from './panelPage';

/** The patients who have joined the practice, a page at a time. */
export const PracticePanelScreen = () => (
  <WithPractice
    title="My patients"
    closed={{ emoji: '🩺', description: 'Your patient panel appears once your practice is active.' }}
  >
    {({ practiceId }) => <Panel practiceId={practiceId} />}
  </WithPractice>
);

function Panel({ practiceId }: { practiceId: string }) {
  const [status, setStatus] = useState<PanelQuery['status']>('active');
  const [search, setSearch] = useState('');
  const [offset, setOffset] = useState(0);
  const q = search.trim();
  const page = useCachedQuery(`pro.practice.panel.${practiceId}.${status}.${q}.${offset}`, () =>
    loadPanelPage(practiceId, { status, q, offset }),
  );
  const members = page.data?.members ?? [];
  // What was said of a kept page may no longer hold.
  const meta = page.fromCache ? undefined : page.data?.meta;
  const hasRows = members.length > 0;
  return (
    <PairedList
      title="My patients"
      subtitle={typeof meta?.count === 'number' ? `${meta.count} on this page` : undefined}
      back="/(tabs)"
      headerRight={<HeaderActions />}
      data={members}
      state={{
        of: page,
        skeletons: 5,
        empty: { emoji: '👥', ...(q ? NO_MATCH : status === 'archived' ? NOBODY_ARCHIVED : NOBODY_YET) },
        whenStale: hasRows ? 'nothing' : 'replace',
        whenRefused: hasRows ? 'banner' : 'replace',
      }}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <MemberCard member={item} />}
      ListHeaderComponent={
        <Stack bottom="md">
          <Freshness of={page} offline="You're offline — showing your last synced panel" isShown={hasRows} />
          <SearchBar
            placeholder="Search this page by name"
            value={search}
            onChangeText={(typed) => {
              setSearch(typed);
              setOffset(0);
            }}
          />
          <SegmentedTabs
            options={STATUSES}
            value={status}
            onChange={(chosen) => {
              setStatus(chosen);
              setOffset(0);
            }}
          />
          <Caption text={!!q && meta?.searchedThisPageOnly && SEARCH_NOTE} />
        </Stack>
      }
      ListFooterComponent={
        <Stack top="md">
          {(hasRows || offset > 0) && (
            <Row between>
              <Turn
                label="Previous"
                can={offset > 0 && !page.loading}
                onPress={() => setOffset(Math.max(0, offset - PAGE_SIZE))}
              />
              <Caption text={hasRows && `${offset + 1}–${offset + members.length}`} />
              <Turn label="Next" can={!!meta?.hasMore} onPress={() => setOffset(offset + PAGE_SIZE)} />
            </Row>
          )}
          <Caption text={meta?.rollupTruncated && COUNT_NOTE} />
        </Stack>
      }
    />
  );
}

const Turn = ({ label, can, onPress }: { label: string; can: boolean; onPress: () => void }) => (
  <Button label={label} variant="outline" size="sm" fullWidth={false} disabled={!can} onPress={onPress} />
);

const STATUSES: Choice<PanelQuery['status']>[] = [
  { value: 'active', label: 'Active' },
  { value: 'archived', label: 'Archived' },
  { value: 'all', label: 'All' },
];

const SEARCH_NOTE = 'Search filters the page you are looking at. Clear it to page through everyone.';
const COUNT_NOTE =
  'Visit counts and outstanding results are counted over your most recent consultations, not your whole history.';

const NO_MATCH: EmptyStateProps = {
  title: 'No match on this page',
  description: 'Try a different name, or clear the search and page through.',
};

const NOBODY_ARCHIVED: EmptyStateProps = {
  title: 'Nobody archived',
  description: 'Patients you remove from your panel are listed here.',
};

const NOBODY_YET: EmptyStateProps = {
  title: 'No patients yet',
  description: 'Share an invite link and your patients will appear here as they join.',
  actionLabel: 'Invite a patient',
  onAction: () => router.push('/practice/invite'),
};
