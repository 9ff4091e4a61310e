import type { ReactNode } from 'react';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { RecordRows, type RecordRowsProps } from '../cards/RecordLines';

interface SectionCardProps {
  title: string;
  count?: number;
  /** Said in place of the children while the count is 0. */
  none?: string;
  children?: ReactNode;
}

export const SectionCard = ({ title, count, none, children }: SectionCardProps) => (
  <Card gap="sm">
    <Row between>
      <Text variant="bodyMedium" strong role="heading" aria-level={2} grow>
        {title}
      </Text>
      {!!count && (
        <Text variant="label" muted>
          {count}
        </Text>
      )}
    </Row>
    {count === 0 ? <Caption text={none} /> : children}
  </Card>
);

export const LinesCard = ({ title, none, ...rows }: RecordRowsProps & { title: string; none: string }) => (
  <SectionCard title={title} count={rows.lines.length} none={none}>
    <RecordRows {...rows} />
  </SectionCard>
);
