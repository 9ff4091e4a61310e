import { router } from 'expo-router';

import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { haptic } from '@/ui/haptic';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { isOver, walkInHref, type WalkInSession } from './walkIn';

export function WalkInRow({ walkIn, onClose }: { walkIn: WalkInSession; onClose: (walkIn: WalkInSession) => void }) {
  const { id, name = 'Anonymous', status, code, changedAt } = walkIn;
  const now = useNow(60_000);
  const close = () => {
    haptic.select();
    onClose(walkIn);
  };
  return (
    <Card>
      <PressScale to={0.98} disabled={!id} onPress={() => id && router.push(walkInHref({ ...walkIn, name }))}>
        <Row gap="md">
          <Avatar name={name} />
          <Stack grow gap="xs">
            <Text variant="bodyMedium">{name}</Text>
            <Row between wrap>
              <Caption text={dots(code && `Code ${code}`, !!changedAt && timeAgo(changedAt, now))} />
              <StatusBadge status={status} />
            </Row>
          </Stack>
        </Row>
      </PressScale>
      <Row end>
        <Button
          label="Close — patient left"
          accessibilityLabel={
            isOver(walkIn) ? 'Already sent to a doctor — cannot close' : `Close walk-in for ${name}, patient left`
          }
          variant="ghost"
          size="sm"
          fullWidth={false}
          disabled={isOver(walkIn) || !id}
          onPress={close}
        />
      </Row>
    </Card>
  );
}
