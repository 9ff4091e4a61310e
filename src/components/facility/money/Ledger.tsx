import type { ReactNode } from 'react';

import { formatDateTime } from '@/core/rules/time';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column } from '@/ui/Columns';
import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { Section } from '@/ui/Section';

interface LedgerProps {
  title: string;
  lines?: { id: string; title: string; createdAt?: number; right: ReactNode }[];
  /** Said above what is still held; then nobody is told that there is nothing. */
  failure?: ReactNode;
  empty: EmptyStateProps;
}

/** Money that has moved, line by line. */
export const Ledger = ({ title, lines = [], failure, empty }: LedgerProps) => (
  <Column>
    <Section title={title}>
      {failure}
      {!lines.length && !failure && <EmptyState {...empty} fill={false} />}
      {lines.length > 0 && (
        <Card gap="base">
          {lines.map((line) => (
            <CardHead key={line.id} title={line.title} caption={formatDateTime(line.createdAt)}>
              {line.right}
            </CardHead>
          ))}
        </Card>
      )}
    </Section>
  </Column>
);
