import { router } from 'expo-router';

import { titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { codeStatusTone, type InpatientRosterEntry } from './roster';

export function RosterRow({ entry }: { entry: InpatientRosterEntry }) {
  const { residentId, admissionId, name, location, primaryDiagnosis, codeStatus, latestVitalAt, mine } = entry;
  const open = () => {
    if (residentId) router.push({ pathname: '/resident/[id]', params: { id: residentId, name } });
    else if (admissionId) router.push({ pathname: '/admission/[id]', params: { id: admissionId, name } });
  };
  return (
    <Card onPress={residentId || admissionId ? open : undefined}>
      <Row gap="md" align="start">
        <Avatar name={name} tone={mine ? 'primary' : 'secondary'} />
        <Stack grow gap="xs">
          <Text strong>{name}</Text>
          <Caption text={location} />
          {!!primaryDiagnosis && <Text variant="caption">{primaryDiagnosis}</Text>}
          <Row wrap>
            {!!codeStatus && <StatusBadge label={titleCase(codeStatus)} tone={codeStatusTone(codeStatus)} />}
            {latestVitalAt ? <AgeCaption of="Vitals" since={latestVitalAt} /> : <Caption text="No vitals yet" />}
          </Row>
        </Stack>
      </Row>
    </Card>
  );
}
