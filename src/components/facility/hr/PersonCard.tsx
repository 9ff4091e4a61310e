import type { ReactNode } from 'react';

import { labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import type { Person } from './people';

const STATUS_TONES = {
  active: 'success',
  suspended: 'danger',
  deactivated: 'danger',
  inactive: 'danger',
  pending: 'warning',
} as const;

interface PersonCardProps {
  person: Person;
  /** Further facts, after the role. */
  children?: ReactNode;
}

export const PersonCard = ({ person: { name, email, role, status }, children }: PersonCardProps) => (
  <Card gap="xs">
    <CardHead title={name} caption={email !== name && email}>
      <StatusBadge
        label={titleCase(status) || 'No status set'}
        tone={status ? labelOf(STATUS_TONES, status.toLowerCase(), 'info' as const) : 'warning'}
      />
    </CardHead>
    <Row wrap>
      <Caption text={titleCase(role) || 'No role set'} tone="primary" />
      {children}
    </Row>
  </Card>
);
