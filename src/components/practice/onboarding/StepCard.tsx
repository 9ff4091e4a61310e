import type { ReactNode } from 'react';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

interface StepCardProps {
  title: string;
  description?: string;
  children?: ReactNode;
}

export const StepCard = ({ title, description, children }: StepCardProps) => (
  <Card gap="md">
    <Stack gap="xs">
      <Text variant="heading" role="heading" aria-level={2}>
        {title}
      </Text>
      <Caption text={description} />
    </Stack>
    {children}
  </Card>
);
