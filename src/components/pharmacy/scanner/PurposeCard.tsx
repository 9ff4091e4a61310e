import { useState } from 'react';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type Purpose, PURPOSES } from './purposes';

interface PurposeCardProps {
  purpose: Purpose;
  offered: Purpose[];
  onChoose: (purpose: Purpose) => void;
}

export function PurposeCard({ purpose, offered, onChoose }: PurposeCardProps) {
  const [isChoosing, setChoosing] = useState(false);
  const choose = (one: Purpose) => {
    setChoosing(false);
    onChoose(one);
  };
  return (
    <>
      <Card gap="sm" onPress={() => setChoosing(true)}>
        <Row gap="md">
          <Icon of={purpose} />
          <Stack grow gap="none">
            <Caption text="Scan purpose" />
            <Text variant="bodyMedium">{PURPOSES[purpose].label}</Text>
          </Stack>
          <Text variant="label" tone="primary">
            Change
          </Text>
        </Row>
        <Caption text={PURPOSES[purpose].instruction} />
      </Card>
      <Sheet visible={isChoosing} title="Choose scan purpose" onClose={() => setChoosing(false)}>
        <Stack gap="sm">
          {offered.map((one) => (
            <Card key={one} elevation="none" tone={one === purpose ? 'primary' : undefined} onPress={() => choose(one)}>
              <Row gap="md">
                <Icon of={one} />
                <Stack grow gap="xs">
                  <Text variant="bodyMedium">{PURPOSES[one].label}</Text>
                  <Caption text={PURPOSES[one].description} />
                  {one === purpose && <StatusBadge label="Selected" tone="success" />}
                </Stack>
              </Row>
            </Card>
          ))}
        </Stack>
      </Sheet>
    </>
  );
}

const Icon = ({ of }: { of: Purpose }) => <Disc mark={PURPOSES[of].icon} size={40} tone="primary" />;
