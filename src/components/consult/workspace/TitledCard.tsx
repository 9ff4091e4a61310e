import type { ReactNode } from 'react';

import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import type { Tone } from '@/ui/theme';

interface TitledCardProps {
  title: string;
  caption?: string;
  badge?: ReactNode;
  tone?: Tone;
  children?: ReactNode;
}

export const TitledCard = ({ title, caption, badge, tone, children }: TitledCardProps) => (
  <Card gap="md" tone={tone} tinted>
    <CardHead title={title} caption={caption}>
      {badge}
    </CardHead>
    {children}
  </Card>
);
