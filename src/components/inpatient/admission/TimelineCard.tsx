/*
 * Draws the admission's timeline as a short list of rows, and a sheet with the full entry when a
 * row is pressed. The entries come from the chart's own timeline read, so this part loads, fails
 * and retries apart from the rest. The one piece of state here is the opened entry.
 */
import { useState } from 'react';

import type { ReadResult } from '@/core/data/useReading';
import { formatDateTime } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { LoadingList } from '@/ui/lists/LoadingList';
import { PressScale } from '@/ui/PressScale';
import { FailedPart } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { AdmissionTimelineEntry } from './admission';

/**
 * The cut is taken from the front of the list in the order it arrived, since nothing here sorts
 * it: of 45 entries, the last 15 are not drawn.
 */
const SHOWN = 30;
/**
 * Keyed by the entry's type as the server sends it. A type without an icon gets a plain dot.
 */
const ICONS = { nursing_note: '📝', rounding: '🩺', order: '📋', vitals: '❤️' };

/**
 * The failure shows just when there is no timeline at all; entries already held stay listed after
 * a failed refresh.
 */
export function TimelineCard({ of }: { of: ReadResult<AdmissionTimelineEntry[]> }) {
  const { data: timeline, error, loading, refresh } = of;
  // Holds the entry itself and not its place, so a refresh that adds or moves rows cannot swap the
  // text in an open sheet.
  const [opened, setOpened] = useState<AdmissionTimelineEntry>();
  return (
    <Card title="Timeline">
      {loading && <LoadingList count={1} />}
      {!timeline && error && (
        <FailedPart title="The timeline could not be read" note={error.message} onRetry={refresh} />
      )}
      {timeline?.length === 0 && <Text muted>No activity recorded yet.</Text>}
      {timeline?.slice(0, SHOWN).map((entry, place) => (
        <TimelineRow key={place} entry={entry} onOpen={setOpened} />
      ))}
      {opened && <TimelineSheet entry={opened} onClose={() => setOpened(undefined)} />}
    </Card>
  );
}

interface TimelineRowProps {
  entry: AdmissionTimelineEntry;
  onOpen: (entry: AdmissionTimelineEntry) => void;
}

/**
 * The row shows the title, or the content when there is no title, cut to two lines. The sheet
 * shows both in full.
 */
const TimelineRow = ({ entry, onOpen }: TimelineRowProps) => (
  <PressScale onPress={() => onOpen(entry)}>
    <Row gap="md" top="xs" bottom="xs">
      <Text aria-hidden>{labelOf(ICONS, entry.type, '•')}</Text>
      <Stack grow gap="none">
        <Text variant="label">{dots(titleCase(entry.type), entry.authorName)}</Text>
        {!!(entry.title ?? entry.content) && <Text numberOfLines={2}>{entry.title ?? entry.content}</Text>}
        <Caption text={formatDateTime(entry.at)} />
      </Stack>
      <Text muted aria-hidden>
        ›
      </Text>
    </Row>
  </PressScale>
);

/**
 * Mounted while an entry is open. Findings and plan appear here and not in the row, and each
 * missing part is left out.
 */
const TimelineSheet = ({ entry, onClose }: { entry: AdmissionTimelineEntry; onClose: () => void }) => (
  <Sheet visible onClose={onClose} title={titleCase(entry.type) || 'Timeline Detail'}>
    <Stack gap="sm">
      {!!entry.authorName && <Text variant="label">By {entry.authorName}</Text>}
      <Caption text={formatDateTime(entry.at)} />
      {!!entry.title && <Text strong>{entry.title}</Text>}
      {!!entry.content && (
        <Card elevation="none">
          <Text>{entry.content}</Text>
        </Card>
      )}
      {!!entry.findings && <Text>Findings: {entry.findings}</Text>}
      {!!entry.plan && <Text>Plan: {entry.plan}</Text>}
    </Stack>
  </Sheet>
);
