import { dots, titleCase } from '@/core/rules/words';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Dot } from '@/ui/Dot';
import { Choices } from '@/ui/fields/Choices';
import { SearchBar } from '@/ui/fields/SearchBar';
import { Waiting } from '@/ui/lists/Waiting';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Scroller } from '@/ui/screens/Scroller';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { StaffDirectoryEntry } from './directory';
import type { useDirectory } from './useDirectory';

interface ColleaguePickerProps {
  directory: ReturnType<typeof useDirectory>;
  isStarting: (userId: string) => boolean;
  onPick: (colleague: StaffDirectoryEntry) => void;
}

export function ColleaguePicker({ directory, isStarting, onPick }: ColleaguePickerProps) {
  const { search, setSearch, role, setRole, roles, entries, loading, error } = directory;
  return (
    <Stack>
      <SearchBar value={search} onChangeText={setSearch} placeholder="Search colleagues by name, role, email..." />
      <Choices
        label="Role"
        hideLabel
        oneLine
        clearable
        options={[{ value: '', label: 'All' }, ...roles]}
        value={role}
        onChange={(to) => setRole(to ?? '')}
      />
      {/* Of one height whatever it holds, so that the field above stays where it is while it is typed in. */}
      <Scroller height={340}>
        {loading ? (
          <Waiting size="small" text="Loading staff directory..." />
        ) : entries.length ? (
          <Stack>
            {entries.map((entry) => (
              <ColleagueRow key={entry.id} colleague={entry} isStarting={isStarting(entry.id)} onPress={onPick} />
            ))}
          </Stack>
        ) : (
          <Stack top="xl">
            <Text muted center>
              {error ? 'Failed to load staff colleagues' : 'No matching colleagues found'}
            </Text>
          </Stack>
        )}
      </Scroller>
    </Stack>
  );
}

interface ColleagueRowProps {
  colleague: StaffDirectoryEntry;
  isStarting: boolean;
  onPress: (colleague: StaffDirectoryEntry) => void;
}

function ColleagueRow({ colleague, isStarting, onPress }: ColleagueRowProps) {
  const { name, role, facilityName, scope, presence } = colleague;
  const work = dots(titleCase(role), facilityName, scope);
  const status = presence.isEngaged ? 'In Consultation' : presence.label;
  return (
    <PressScale aria-busy={isStarting} disabled={isStarting} onPress={() => onPress(colleague)}>
      <Row gap="md">
        <Stack aria-hidden>
          <Avatar name={name} size={42} />
        </Stack>
        <Stack gap="none" grow>
          <Text strong>{name}</Text>
          <Caption text={work} />
          <Row gap="xs">
            <Dot tone={presence.tone} />
            <Caption tone={presence.tone} text={status} />
          </Row>
        </Stack>
        <StatusBadge label={isStarting ? 'Starting…' : 'Chat'} tone="success" dot={false} />
      </Row>
    </PressScale>
  );
}
