import { dots } from '@/core/rules/words';
import { Choices } from '@/ui/fields/Choices';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { filterRows, isFiltered, type QueueFilter, type QueueLists, type QueueTab } from './queueLists';

interface QueueFiltersProps {
  lists: QueueLists;
  now: number;
  tab: QueueTab;
  onTab: (tab: QueueTab) => void;
  filter: QueueFilter;
  onFilter: (filter: QueueFilter) => void;
}

/** The tabs, and under them two ways to narrow down who waits: by presence and by history. */
export function QueueFilters({ lists, now, tab, onTab, filter, onFilter }: QueueFiltersProps) {
  const countOf = (one: QueueFilter) => filterRows(lists.waiting, one, now).length;
  const presence = BY_PRESENCE.some(([value]) => value === filter) ? filter : 'all';
  const byPresence = BY_PRESENCE.filter(([value]) => value !== 'lab_ready' || countOf(value) > 0).map(
    ([value, label]) => ({ value, label: dots(label, countOf(value) || undefined) }),
  );
  return (
    <Stack gap="sm">
      <SegmentedTabs
        options={TABS.map(([value, label]) => ({ value, label, badge: lists[value].length }))}
        value={tab}
        onChange={onTab}
      />
      {isFiltered(tab) && lists.waiting.length > 0 && (
        <>
          <Choices label="By presence" hideLabel oneLine options={byPresence} value={presence} onChange={onFilter} />
          <Choices
            label="By history"
            hideLabel
            oneLine
            clearable
            options={BY_HISTORY.map(([value, label]) => ({ value, label: `${label} (${countOf(value)})` }))}
            value={filter}
            onChange={(chosen: QueueFilter | null) => onFilter(chosen ?? 'all')}
          />
        </>
      )}
    </Stack>
  );
}

const TABS: [QueueTab, string][] = [
  ['all', 'All'],
  ['waiting', 'Waiting'],
  ['in_progress', 'Active'],
  ['mine', 'Mine'],
  ['completed', 'Done'],
];

const BY_PRESENCE: [QueueFilter, string][] = [
  ['all', 'All Waiting'],
  ['lab_ready', '🧪 Lab Returns'],
  ['online_now', '🟢 Online Now'],
  ['offline_earlier', '🕒 Earlier Today'],
];

const BY_HISTORY: [QueueFilter, string][] = [
  ['all', 'All'],
  ['full_history', '📋 Ready'],
  ['history_gaps', '⚠️ Hx Gaps'],
  ['lab_ready', '🔬 Lab Ready'],
];
