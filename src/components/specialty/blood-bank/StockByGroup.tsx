import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { type DatedUnit, stockByGroup } from './bloodStock';

export function StockByGroup({ units }: { units: DatedUnit[] }) {
  const rows = stockByGroup(units).map((stock) => <GroupRow key={stock.group} {...stock} />);
  const half = Math.ceil(rows.length / 2);
  return (
    <Card title="Stock by group" gap="md">
      <Columns>
        <Column>{rows.slice(0, half)}</Column>
        {rows.length > 1 && <Column>{rows.slice(half)}</Column>}
      </Columns>
    </Card>
  );
}

const GroupRow = ({ group, total, available, screening, expiring }: ReturnType<typeof stockByGroup>[number]) => (
  <Stack gap="none">
    <Row>
      <Text strong>{group}</Text>
      <Text>
        {`${available} available `}
        <Text muted>{`of ${total}`}</Text>
      </Text>
    </Row>
    <Remarks
      of={[
        screening && `${screening} awaiting screening`,
        expiring && { text: `${expiring} expiring`, tone: 'warning' },
      ]}
    />
  </Stack>
);
