import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pulse } from '@/platform/Pulse';
import { haptic } from '@/ui/haptic';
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
      <View style={[styles.float, { bottom: bottomOffset }]}>
        {isWarning ? (
          <Pulse duration={700} pingpong opacity={[0.7, 1]} scale={[1, 1.12]}>
            {pill}
          </Pulse>
        ) : (
          pill
        )}
      </View>
      <Sheet visible={isOpen} onClose={close} title="✨ AI Clinical Co-Pilot">
        <CopilotCards insights={insights} actions={actions} onDone={close} />
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({ float: { position: 'absolute', right: 16 } });
