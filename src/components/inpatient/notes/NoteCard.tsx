import { AgeCaption } from '@/ui/AgeCaption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { AdmissionNote } from './note';

export const NoteCard = ({ note }: { note: AdmissionNote }) => (
  <Card gap="sm" tone={note.isCentralReview ? 'success' : undefined}>
    {note.isCentralReview && <StatusBadge label="🌐 Central Review" tone="success" dot={false} />}
    <Row between>
      <Text variant="label" grow>
        {note.author}
      </Text>
      <AgeCaption since={note.at} />
    </Row>
    {!!note.body && <Text>{note.body}</Text>}
    {!!note.findings && <Text muted>Findings: {note.findings}</Text>}
    {!!note.plan && <Text muted>Plan: {note.plan}</Text>}
    {!!note.recommendations && (
      <Notice tone="success" text="Recommendations:">
        <Text>{note.recommendations}</Text>
      </Notice>
    )}
  </Card>
);
