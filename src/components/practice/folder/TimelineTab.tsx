import { useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { practiceApi } from '@/core/api/endpoints/practice';
import { formatDateTime, timeAgo } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { EmptyState } from '@/ui/EmptyState';
import { haptic } from '@/ui/haptic';
import { ListRow } from '@/ui/lists/ListRow';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';
import { useNow } from '@/ui/useNow';

import type { FolderScope, FolderTimelineEntry, PracticeFolder } from './folder';

interface TimelineTabProps {
  scope: FolderScope;
  folder: PracticeFolder;
  refresh: () => Promise<unknown>;
  onOpenVisit: (consultationId: string) => void;
}

export function TimelineTab({ scope, folder: { timeline, addendums }, refresh, onOpenVisit }: TimelineTabProps) {
  const [shown, setShown] = useState<FolderTimelineEntry>();
  const now = useNow(60_000);
  const open = (entry: FolderTimelineEntry) => {
    const { type, id } = entry;
    haptic.select();
    if (id && type === 'consultation') onOpenVisit(id);
    else if (id && type === 'prescription') openPrescription(id);
    else setShown(entry);
  };
  return (
    <>
      {timeline.length ? (
        <Card rows>
          {timeline.map((entry, place) => (
            <ListRow
              key={place}
              title={entry.title ?? 'Entry'}
              subtitle={entry.summary}
              meta={timeAgo(entry.at, now)}
              showChevron
              divider={place < timeline.length - 1}
              onPress={() => open(entry)}
            />
          ))}
        </Card>
      ) : (
        <EmptyState
          emoji="🕓"
          title="Nothing recorded yet"
          description="Consultations, prescriptions, orders and vitals appear here."
          fill={false}
        />
      )}
      <TimestampedAddendaCard
        title="Practice Notes & Timestamped Addenda"
        addendums={addendums}
        subject={`folder ${scope.practiceId} ${scope.patientId}`}
        onSubmit={(content) => practiceApi.addAddendum(scope.practiceId, scope.patientId, { content })}
        refresh={refresh}
      />
      {shown && (
        <Sheet visible onClose={() => setShown(undefined)} title={shown.title ?? 'Timeline Entry'}>
          <Stack>
            <Caption text={formatDateTime(shown.at) || 'Recorded entry'} />
            {!!shown.summary && (
              <Card sunken>
                <Text>{shown.summary}</Text>
              </Card>
            )}
          </Stack>
        </Sheet>
      )}
    </>
  );
}
