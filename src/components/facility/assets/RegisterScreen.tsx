import { useState, type ReactNode } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { usePoll, type PollResult } from '@/core/data/usePoll';
import { matchesSearch } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import type { EmptyStateProps } from '@/ui/EmptyState';
import { SearchBar } from '@/ui/fields/SearchBar';
import { PairedList } from '@/ui/lists/PairedList';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

interface RegisterScreenProps<Entry> {
  title: string;
  load: () => Promise<Entry[]>;
  placeholder: string;
  /** Beside "All", by their labels. */
  tabs: Record<string, (entry: Entry) => boolean>;
  searched: (entry: Entry) => string[];
  empty: EmptyStateProps;
  renderItem: (row: { item: Entry }) => ReactNode;
  /** The sheets, given the read that they change. */
  children: (register: PollResult<Entry[]>) => ReactNode;
}

const NO_FACILITY = { title: 'No facility', description: 'Your account is not associated with a facility.' };

/** A long list of what the facility owns, with a search and a few tabs. */
export function RegisterScreen<Entry extends { id: string }>(props: RegisterScreenProps<Entry>) {
  const { title, load, placeholder, tabs, searched, empty, renderItem, children } = props;
  const facilityId = useFacilityId();
  const register = usePoll(load, { interval: 60_000, enabled: !!facilityId, pollKey: facilityId });
  const [search, setSearch] = useState('');
  const [tab, setTab] = useState('All');
  const isShown = (entry: Entry) => (tabs[tab]?.(entry) ?? true) && matchesSearch(search, ...searched(entry));
  return (
    <>
      <PairedList
        title={title}
        headerRight={<HeaderActions />}
        ListHeaderComponent={
          facilityId ? (
            <Stack bottom="md">
              <SearchBar placeholder={placeholder} value={search} onChangeText={setSearch} />
              <SegmentedTabs
                options={['All', ...Object.keys(tabs)].map((label) => ({ value: label, label }))}
                value={tab}
                onChange={setTab}
              />
            </Stack>
          ) : null
        }
        data={register.data?.filter(isShown) ?? []}
        state={{ of: register, idle: !facilityId && NO_FACILITY, empty }}
        keyExtractor={({ id }) => id}
        renderItem={renderItem}
      />
      {children(register)}
    </>
  );
}
