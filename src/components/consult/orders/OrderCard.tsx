import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';

interface OrderCardProps {
  title: string;
  status: string;
  lines: (string | undefined)[];
}

export const OrderCard = ({ title, status, lines }: OrderCardProps) => (
  <Card>
    <CardHead title={title} caption={lines}>
      <StatusBadge status={status} />
    </CardHead>
  </Card>
);
