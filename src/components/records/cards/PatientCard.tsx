import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';

import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

interface PatientCardProps {
  name: string;
  caption?: string;
  bloodType?: string;
  /** Of the patient's membership, where there is one. */
  status?: string;
  children?: ReactNode;
}

/** Whose record this is. */
export function PatientCard({ name, caption, bloodType, status, children }: PatientCardProps) {
  // Beside the badges, an enlarged name would break within a word.
  const isEnlarged = useWindowDimensions().fontScale > 1;
  const badges = (!!bloodType || !!status) && (
    <Row wrap gap="xs">
      {!!bloodType && <StatusBadge label={bloodType} tone="danger" dot={false} />}
      {!!status && <StatusBadge status={status} />}
    </Row>
  );
  return (
    <Card gap="md">
      <Row gap="md">
        <Avatar name={name} size={52} />
        <Stack gap="xs" grow>
          <Text variant="heading">{name}</Text>
          <Caption text={caption} />
          {isEnlarged && badges}
        </Stack>
        {!isEnlarged && badges}
      </Row>
      {children}
    </Card>
  );
}
