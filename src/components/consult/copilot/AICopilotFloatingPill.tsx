import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { haptic } from '@/ui/haptic';
import { useLoop } from '@/ui/motion';
import { Pill } from '@/ui/Pill';
import { Sheet } from '@/ui/sheets/Sheet';

import { type Advice, type CopilotActions, insightsOf } from './advice';
import { CopilotCards } from './CopilotCards';

interface AICopilotFloatingPillProps extends CopilotActions {
  advice: Advice;
  bottomOffset?: number;
}

/** Floats over the workspace with the number of the AI's suggestions, and opens them. */
export function AICopilotFloatingPill({ advice, bottomOffset = 20, ...actions }: AICopilotFloatingPillProps) {
  const [isOpen, setOpen] = useState(false);
  const insights = insightsOf(advice);
  const { count, isWarning } = insights;
  const close = () => setOpen(false);

  const pill = (
    <Pill
      text={`${isWarning ? '⚠️' : '✨'} AI Co-Pilot (${count})`}
      accessibilityLabel={`AI Co-Pilot with ${count} clinical insights`}
      tone={isWarning ? 'danger' : 'success'}
      onPress={() => {
        haptic.select();
        setOpen(true);
      }}
    />
  );
  return (
    <>
      <View style={[styles.float, { bottom: bottomOffset }]}>{isWarning ? <Pulse>{pill}</Pulse> : pill}</View>
      <Sheet visible={isOpen} onClose={close} title="✨ AI Clinical Co-Pilot">
        <CopilotCards insights={insights} actions={actions} onDone={close} />
      </Sheet>
    </>
  );
}

function Pulse({ children }: { children: ReactNode }) {
  const phase = useLoop(700, { pingpong: true });
  const between = (low: number, high: number) => phase.interpolate({ inputRange: [0, 1], outputRange: [low, high] });
  return (
    <Animated.View style={{ opacity: between(0.7, 1), transform: [{ scale: between(1, 1.12) }] }}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ float: { position: 'absolute', right: 16 } });
