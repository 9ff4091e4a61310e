import { StyleSheet } from 'react-native';

import { getWebOrigin } from '@/core/api/settings';
import { haptic } from '@/ui/haptic';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { palette } from '@/ui/tokens';

import { OVER_PICTURE } from '../workspace/ConsultTimer';
import type { Call } from './Call';
import type { CallState } from './callState';

export function CallControls({ call, state, onEnd }: { call: Call; state: CallState; onEnd: () => void }) {
  const { isMicOn, isCameraOn, isAudioOnly, isModeLocked, scribe } = state;
  return (
    <Row center wrap gap="xs" role="toolbar">
      <CtrlButton
        label="Mute"
        glyph={isMicOn ? '🎙' : '🔇'}
        active={isMicOn}
        pressed={!isMicOn}
        onPress={call.toggleMic}
      />
      {!isAudioOnly && <CtrlButton label="Flip camera" glyph="🔄" onPress={call.flipCam} />}
      {!isAudioOnly && (
        <CtrlButton
          label="Camera"
          glyph={isCameraOn ? '📹' : '🚫'}
          active={isCameraOn}
          pressed={isCameraOn}
          onPress={call.toggleCam}
        />
      )}
      <CtrlButton
        label="Transcribe"
        glyph={scribe.isRunning ? '🛑' : '🎤'}
        active={false}
        accentColor={scribe.isRunning ? palette.danger : undefined}
        onPress={pointToScribe}
      />
      {!isModeLocked &&
        (isAudioOnly ? (
          <CtrlButton
            label="Switch to video"
            glyph="📹"
            accentColor={palette.secondary[600]}
            onPress={call.switchToVideo}
          />
        ) : (
          <CtrlButton label="Switch to audio" glyph="🎧" onPress={call.switchToAudio} />
        ))}
      <CtrlButton label="End call" glyph="📞" accentColor={palette.danger} wide onPress={onEnd} />
    </Row>
  );
}

function pointToScribe(): void {
  const host = getWebOrigin().replace(/^https?:\/\//, '');
  toast.info(
    `The live AI scribe runs on the web consultation screen (${host}) for now. Open this consultation there to use it.`,
  );
  haptic.select();
}

interface CtrlButtonProps {
  glyph: string;
  label: string;
  onPress: () => void;
  /** What is switched off stands out. */
  active?: boolean;
  /** For a screen reader, of a button that is a switch. */
  pressed?: boolean;
  accentColor?: string;
  wide?: boolean;
}

export function CtrlButton({ glyph, label, onPress, active = true, pressed, accentColor, wide }: CtrlButtonProps) {
  const backgroundColor = accentColor ?? (active ? OVER_PICTURE : palette.slate[500]);
  return (
    <PressScale
      aria-label={label}
      accessibilityState={{ selected: pressed }}
      {...{ 'aria-pressed': pressed }}
      onPress={onPress}
      style={[styles.button, { backgroundColor, width: wide ? 68 : 48 }]}
    >
      <Text allowFontScaling={false} style={styles.glyph}>
        {glyph}
      </Text>
    </PressScale>
  );
}

const styles = StyleSheet.create({
  button: {
    height: 48,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: palette.slate[600],
    alignItems: 'center',
    justifyContent: 'center',
  },
  glyph: { fontSize: 20 },
});
