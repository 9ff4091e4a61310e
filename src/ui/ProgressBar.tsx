import { View } from 'react-native';

import { type Tone, toneColors, useTheme } from './theme';

interface ProgressBarProps {
  /** A fraction of 1. */
  progress: number;
  label: string;
  tone?: Tone;
}

export function ProgressBar({ progress, label, tone = 'primary' }: ProgressBarProps) {
  const theme = useTheme();
  const percent = Math.round(Math.min(Math.max(progress || 0, 0), 1) * 100);
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={{ height: 8, borderRadius: 4, overflow: 'hidden', backgroundColor: theme.color.border }}
    >
      <View style={{ flex: 1, width: `${percent}%`, backgroundColor: toneColors(theme, tone).fg }} />
    </View>
  );
}
