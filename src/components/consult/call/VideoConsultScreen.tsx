import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';

import { useInView } from '@/core/data/useInView';
import { wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { type SessionUser, userIdOf } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { ThemeProvider } from '@/ui/theme';

import { ConsultTimer } from '../workspace/ConsultTimer';
import { Call } from './Call';
import { CallBar } from './CallBar';
import { CallControls } from './CallControls';
import { CallNotices } from './CallNotices';
import { CallPanel, Panel } from './CallPanel';
import type { Party } from './CallRoom';
import { ExtractDetails, TranscriptStrip } from './Scribe';
import { SelfView } from './SelfView';
import { useCalledConsultation } from './useCalledConsultation';

export function VideoConsultScreen() {
  const { id, mode } = useRouteParams();
  const consultationId = wordOf(id);
  return (
    <ThemeProvider initialPreference="dark">
      <DoctorVideoCall key={consultationId} consultationId={consultationId} startAudio={mode === 'audio'} />
    </ThemeProvider>
  );
}

function DoctorVideoCall({ consultationId, startAudio }: { consultationId: string; startAudio: boolean }) {
  const user = useAuthStore((session) => session.user);
  const [call] = useState(() => new Call(consultationId, startAudio, asParty(user)));
  useEffect(() => call.start(), [call]);
  const { focused } = useInView();
  useEffect(() => call.cover(!focused), [call, focused]);
  const state = useStore(call.store);
  const { startedAt, patient } = useCalledConsultation(consultationId);
  const [isEnding, setEnding] = useState(false);

  const { phase, media, localStream, remoteStream, isCameraOn, isAudioOnly, isRemoteAudioOnly, scribe } = state;
  const leave = () => goBackOr('/(tabs)');

  if (phase === 'ended') {
    return (
      <Screen back={false} edges={EDGES} maxWidth={480}>
        <Panel glyph="📞" heading="Call ended">
          <ConsultTimer startedAt={startedAt} alwaysRun />
          <Text muted center>
            This call was not recorded. Only your clinical notes are saved.
          </Text>
          {scribe.hasTranscript && <ExtractDetails consultationId={consultationId} label="Extract Clinical Details" />}
          <Button label="Done" onPress={leave} />
        </Panel>
      </Screen>
    );
  }
  const picture = media && remoteStream && !isAudioOnly && !isRemoteAudioOnly && <media.Video stream={remoteStream} />;
  return (
    <Screen back={false} edges={EDGES} edgeToEdge keyboardAware={false}>
      <View style={StyleSheet.absoluteFill}>{picture || <CallPanel state={state} startedAt={startedAt} />}</View>
      {media && remoteStream && <media.Sound stream={remoteStream} />}
      <View style={styles.over}>
        <CallBar state={state} startedAt={startedAt} patient={patient} />
        <Stack>
          <CallNotices
            state={state}
            onSwitch={call.switchToAudio}
            onDismiss={call.dismissPrompt}
            onCallAgain={call.callAgain}
          />
          {scribe.isRunning && <TranscriptStrip lines={scribe.lines} />}
          {scribe.hasTranscript && !scribe.isRunning && (
            <ExtractDetails consultationId={consultationId} label="Extract Details" />
          )}
          {phase === 'error' && (
            <Row center>
              <Button label="Back to consultation" fullWidth={false} onPress={leave} />
            </Row>
          )}
          <CallControls call={call} state={state} onEnd={() => setEnding(true)} />
        </Stack>
      </View>
      {media && localStream && isCameraOn && !isAudioOnly && (
        <SelfView>
          <media.Video stream={localStream} isSelfView />
        </SelfView>
      )}
      <ConfirmSheet
        visible={isEnding}
        title="End call?"
        text="This will disconnect the video consultation."
        verb="End"
        danger
        onConfirm={call.end}
        onClose={() => setEnding(false)}
      />
    </Screen>
  );
}

const asParty = (user?: SessionUser | null): Party => ({
  id: userIdOf(user) ?? 'doctor',
  name: firstStr(user?.name, user?.email) ?? 'Doctor',
});

const EDGES = ['top', 'bottom', 'left', 'right'] as const;

const styles = StyleSheet.create({
  over: { flex: 1, gap: 8, padding: 12, paddingBottom: 20 },
});
