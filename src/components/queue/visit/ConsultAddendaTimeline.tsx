import { View } from 'react-native';

import { formatDateTime } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { buildChronologicalTimelineEntries, type ConsultTimelineEntry } from './timeline';

interface ConsultAddendaTimelineProps {
  /** A consultation, or just its `addendums`, `consultationNotes` and `clinicalNotes`. */
  consult: unknown;
  title?: string;
  canAddAddendum?: boolean;
  onAddAddendum?: () => void;
  emptyText?: string;
}

/** What was written on a consultation, in the order of writing. The editor is its host's. */
export function ConsultAddendaTimeline(props: ConsultAddendaTimelineProps) {
  const { title = 'Notes & Timestamped Addenda', emptyText = 'No timestamped notes or addenda yet.' } = props;
  const { consult, canAddAddendum = false, onAddAddendum } = props;
  const entries = buildChronologicalTimelineEntries(consult);
  if (!entries.length && !canAddAddendum) return null;
  return (
    <Card gap="md">
      <CardHead title={title} isHeading>
        {entries.length > 0 && <StatusBadge status="active" label={String(entries.length)} dot={false} />}
      </CardHead>
      {entries.map((entry, place) => (
        <Entry key={place} entry={entry} />
      ))}
      {!entries.length && <Caption text={emptyText} />}
      {canAddAddendum && onAddAddendum && (
        <Button label="📋 Add Timestamped Addendum" variant="outline" size="sm" onPress={() => onAddAddendum()} />
      )}
    </Card>
  );
}

function Entry({ entry }: { entry: ConsultTimelineEntry }) {
  const { color, spacing } = useTheme();
  const isAddendum = entry.kind === 'addendum';
  const edge = isAddendum ? color.primary : color.borderStrong;
  return (
    <View style={{ borderLeftWidth: 3, borderLeftColor: edge, paddingLeft: spacing.md, gap: spacing.xs }}>
      <CardHead title={dots(entry.authorName, titleCase(entry.authorRole))} caption={formatDateTime(entry.timestamp)}>
        <StatusBadge label={entry.noteTypeLabel} tone={isAddendum ? 'info' : 'neutral'} dot={false} />
      </CardHead>
      <Text>{entry.content}</Text>
    </View>
  );
}
