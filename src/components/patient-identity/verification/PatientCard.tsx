import type { ReactNode } from 'react';

import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

interface PatientCardProps {
  /** Gives the initials where there is no photo. */
  name: string;
  /** In place of the name. */
  title?: string;
  caption?: string;
  photoUrl?: string | null;
  /** The way on to another patient. */
  leave?: { label: string; onPress: () => void };
  children?: ReactNode;
}

/** Who is being served. */
export function PatientCard({ name, title = name, caption, photoUrl, leave, children }: PatientCardProps) {
  return (
    <Card gap="md">
      <Row gap="md">
        <Avatar name={name} uri={photoUrl} size={52} />
        <Stack grow gap="none">
          <Text variant="heading">{title}</Text>
          <Caption text={caption} />
        </Stack>
      </Row>
      {children}
      {leave && <Button {...leave} variant="ghost" size="sm" />}
    </Card>
  );
}
