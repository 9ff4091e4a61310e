import type { StyleProp, ViewStyle } from 'react-native';

import { triageBandOf } from '@/core/rules/queue/triageBand';

import { Badge } from './Badge';
import { Text } from './Text';
import { useTheme } from './theme';

export type TriageBadgeProps = { band?: unknown; label?: string; filled?: boolean; style?: StyleProp<ViewStyle> };

export function TriageBadge({ band, label, filled = true, style }: TriageBadgeProps) {
  const { triage, fontFamily } = useTheme();
  const word = triageBandOf(band);
  const { fg, bg, soft, text } = triage[word];
  return (
    <Badge fill={filled ? bg : soft} sides={12} style={style}>
      <Text variant="caption" color={filled ? fg : text} style={{ fontFamily: fontFamily.bold, letterSpacing: 0.5 }}>
        {(label ?? word).toUpperCase()}
      </Text>
    </Badge>
  );
}
