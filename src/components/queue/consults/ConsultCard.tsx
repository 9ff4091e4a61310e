import { titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Pressable } from '@/ui/Pressable';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { TriageBadge } from '@/ui/TriageBadge';

import { openConsult, openPatientChart } from '../links';
import type { QueueRow } from '../queueRow';
import { lastChangeOf } from './consultList';

export function ConsultCard({ row }: { row: QueueRow }) {
  const { id, patientId, patientName: name = 'Walk-in patient', age, triageCategory } = row;
  const open = () => openConsult(id);
  return (
    // A finger opens it anywhere beside the chart's button, a screen reader from the upper part: a button can't hold another.
    <Pressable accessible={false} tabIndex={-1} onPress={open}>
      <Card gap="xs">
        <PressScale to={0.98} onPress={open}>
          <Row align="start" gap="md">
            <Avatar name={name} />
            <Stack gap="xs" grow>
              <CardHead title={name}>
                <StatusBadge status={row.status || 'active'} />
              </CardHead>
              <Caption text={row.complaint ?? (titleCase(row.type) || 'Consultation')} numberOfLines={2} />
              <Row wrap gap="xs">
                <Tag label={age} />
                <Tag label={titleCase(row.gender)} />
                {!!triageCategory && <TriageBadge band={triageCategory} filled={false} />}
                <Tag label={titleCase(row.consultationType)} />
              </Row>
            </Stack>
          </Row>
        </PressScale>
        <Row between wrap>
          <AgeCaption since={lastChangeOf(row)} />
          {!!patientId && (
            <Button
              label="Patient Chart"
              variant="ghost"
              size="sm"
              fullWidth={false}
              onPress={() => openPatientChart(patientId, id, name)}
            />
          )}
        </Row>
      </Card>
    </Pressable>
  );
}

const Tag = ({ label }: { label?: string }) => !!label && <StatusBadge label={label} tone="neutral" dot={false} />;
