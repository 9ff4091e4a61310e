import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { formatDateTime } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';

import type { ResidentTabProps } from './resident';

export function ResidentNotes({ ids, resident: { addendums, incidents }, reload }: ResidentTabProps) {
  return (
    <>
      <TimestampedAddendaCard
        title="Notes & Timestamped Addenda"
        addendums={addendums}
        subject={`resident ${ids.residentId}`}
        onSubmit={(content) => careHomeApi.addAddendum(ids.careHomeId, ids.residentId, { content })}
        refresh={reload}
      />
      {incidents.length > 0 && (
        <Card title={`Incidents & Care Notes (${incidents.length})`} gap="md">
          {incidents.map(({ title, at, text }, place) => (
            <Stack key={place} gap="xs">
              <Text strong>{title}</Text>
              {!!at && <Caption text={formatDateTime(at)} />}
              <Text>{text}</Text>
            </Stack>
          ))}
        </Card>
      )}
    </>
  );
}
