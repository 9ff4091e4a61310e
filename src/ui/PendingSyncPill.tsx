import type { StyleProp, ViewStyle } from 'react-native';

import { plural } from '@/core/rules/words';
import { Pill } from './Pill';

export type PendingSyncPillProps = {
  pending: number;
  failed: number;
  syncing?: boolean;
  onRetry?: () => void;
  /** What a screen reader says while writes wait. */
  waitingLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** Writes that the device still holds. */
export function PendingSyncPill(props: PendingSyncPillProps) {
  const { pending, failed, syncing = false, onRetry, waitingLabel, style } = props;
  if (failed > 0) {
    return (
      <Pill
        tone="danger"
        busy={syncing}
        text={`${failed} failed to sync · Retry`}
        accessibilityLabel={`${failed} items failed to sync, tap to retry`}
        onPress={onRetry}
        style={style}
      />
    );
  }
  if (pending === 0) return null;
  return (
    <Pill
      tone="warning"
      busy={syncing}
      text={syncing ? 'Syncing…' : `${plural(pending, 'item')} offline · will sync`}
      accessibilityLabel={waitingLabel ?? `${pending} items waiting to sync`}
      style={style}
    />
  );
}
