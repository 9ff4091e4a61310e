import { atLeast } from '@/ui/atLeast';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

interface ConsultHeaderTopBarProps {
  name: string;
  subtitle: string;
  /** Leaves the room to the chat and the keyboard. */
  compact?: boolean;
  canCall: boolean;
  onOpenSummary: () => void;
  onOpenVideo: () => void;
  onOpenAudio: () => void;
}

export function ConsultHeaderTopBar({ name, subtitle, compact, canCall, ...links }: ConsultHeaderTopBarProps) {
  return (
    <Row wrap end top="sm">
      <BackNav />
      <PressScale
        aria-label="View patient details and prior records"
        accessibilityHint={name}
        hitSlop={6}
        onPress={links.onOpenSummary}
        frameStyle={atLeast(110)}
      >
        <Text variant="heading" numberOfLines={1}>{`${name} ›`}</Text>
        {!compact && <Caption tone="primary" text={subtitle} />}
      </PressScale>
      {canCall && (
        <Row gap="xs">
          <Button label="Video" size="sm" fullWidth={false} onPress={links.onOpenVideo} />
          <Button label="Audio" size="sm" variant="outline" fullWidth={false} onPress={links.onOpenAudio} />
        </Row>
      )}
    </Row>
  );
}
