import type { ReactNode } from 'react';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';

interface StepCardProps {
  title: string;
  description?: string;
  children?: ReactNode;
}

export const StepCard = ({ title, description, children }: StepCardProps) => (
  <Card title={title} gap="md">
    <Caption text={description} />
    {children}
  </Card>
);
