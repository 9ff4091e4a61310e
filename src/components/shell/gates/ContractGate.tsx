import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiClient } from '@/core/api/client';
import { contractsApi } from '@/core/api/endpoints/contracts';
import { getErrorMessage, hasStatus } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { authStore, useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Divider } from '@/ui/Divider';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Input } from '@/ui/fields/Input';
import { Pressable } from '@/ui/Pressable';
import { scrollerProps } from '@/ui/screens/Scroller';
import { useAction } from '@/ui/sending/useAction';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { openWeb, webUrl } from '../navigation/openWeb';
import { Gate } from './Gate';
import { loadRoleAgreement, NO_AGREEMENT, type RoleAgreement } from './roleAgreement';
import { signOutInPlace } from './signOut';
import { useGate } from './useGate';

/** Has whoever starts in a role read and sign its agreement. Every opening begins with nothing read, ticked or typed. */
export function ContractGate() {
  return useGate() === 'agreement' && <OpenGate />;
}

function OpenGate() {
  const agreement = useLoad('agreement', loadRoleAgreement, { on: 'open', fail: NO_AGREEMENT });
  const { data } = agreement;
  const [isRead, setRead] = useState(false);
  const scroller = useRef<ScrollView>(null);
  const title = data?.title ?? 'Your role agreement';
  return (
    <Gate
      label={title}
      title={title}
      subtitle={data ? data.about : 'Read and accept it to start using Quenmara Pro'}
      maxWidth={680}
      onSignOut={signOutInPlace}
      footer={data && <Signature agreement={data} isRead={isRead} onJump={() => scroller.current?.scrollToEnd()} />}
    >
      {data ? (
        <Document scroller={scroller} onEnd={() => setRead(true)}>
          <Agreement {...data} />
        </Document>
      ) : agreement.loading ? (
        <Loading onRetry={() => void agreement.reload()} />
      ) : (
        <LoadFailure reason={agreement.error?.message} onRetry={() => void agreement.reload()} />
      )}
    </Gate>
  );
}

/** Longer than a good line needs, and shorter than anybody waits at a closed gate. */
const PATIENCE_MS = 10_000;

function Loading({ onRetry }: { onRetry: () => void }) {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <Stack>
      {isSlow && <Button label="Try again" variant="outline" onPress={onRetry} />}
      {[80, 200, 200].map((height, place) => (
        <Skeleton key={place} height={height} radius={12} />
      ))}
    </Stack>
  );
}

interface DocumentProps {
  scroller: RefObject<ScrollView | null>;
  /** The last lines have been on show, at once when all of it fits. */
  onEnd: () => void;
  children: ReactNode;
}

function Document({ scroller, onEnd, children }: DocumentProps) {
  const heights = useRef({ window: 0, text: 0 });
  const measure = (measured: Partial<typeof heights.current>) => {
    const { window, text } = Object.assign(heights.current, measured);
    if (window > 0 && text > 0 && text <= window + 4) onEnd();
  };
  return (
    <ScrollView
      {...scrollerProps}
      ref={scroller}
      scrollEventThrottle={32}
      onScroll={({ nativeEvent: { layoutMeasurement, contentOffset, contentSize } }) => {
        if (layoutMeasurement.height + contentOffset.y >= contentSize.height - 32) onEnd();
      }}
      onLayout={({ nativeEvent }) => measure({ window: nativeEvent.layout.height })}
      onContentSizeChange={(_, height) => measure({ text: height })}
    >
      <Stack gap="base" bottom="base">
        {children}
      </Stack>
    </ScrollView>
  );
}

function Agreement({ intro, sections, acknowledgement }: RoleAgreement) {
  return (
    <>
      {intro && <Text>{intro}</Text>}
      {sections.map(({ heading, paragraphs }, place) => (
        <Stack key={place} gap="sm">
          {heading && (
            <Text variant="bodyMedium" role="heading">
              {heading}
            </Text>
          )}
          {paragraphs.map((paragraph, line) => (
            <Text key={line} muted style={paragraph.startsWith('• ') && styles.bullet}>
              {paragraph}
            </Text>
          ))}
        </Stack>
      ))}
      {acknowledgement && (
        <Card sunken>
          <Text>{acknowledgement}</Text>
        </Card>
      )}
    </>
  );
}

interface SignatureProps {
  agreement: RoleAgreement;
  isRead: boolean;
  onJump: () => void;
}

function Signature({ agreement, isRead, onJump }: SignatureProps) {
  const firstName = useAuthStore(({ user }) => user?.profile?.firstName);
  const [isAccepted, setAccepted] = useState(false);
  const [typed, setTyped] = useState('');
  const { run, busy } = useAction();
  const name = typed.trim();

  const sign = async () => {
    await contractsApi.sign({ signatureData: `Typed Signature: ${name}`, ...agreement.signed });
    // Closes this gate, and has the screens beneath read what they missed.
    apiClient.clearContractGate();
    await authStore.getState().refreshMe();
  };
  const accept = () =>
    run('sign', sign, {
      ok: 'Agreement accepted',
      refusals: { 409: null },
      word: (failure) => getErrorMessage(failure, 'Could not record your acceptance', 'No answer came. Press again.'),
      // It is signed by now. If it isn't, the server closes the gate again with its next answer.
      otherwise: (failure) => hasStatus(failure, 409) && apiClient.clearContractGate(),
    });

  return (
    <Stack gap="sm">
      <Divider style={styles.rule} />
      {!isRead && (
        <Pressable role="button" onPress={onJump} style={styles.jump}>
          <Caption center tone="primary" text="Scroll to the end to continue · Jump to end" />
        </Pressable>
      )}
      <Checkbox
        label="I have read and accept this agreement"
        checked={isAccepted}
        onChange={setAccepted}
        disabled={!isRead}
      />
      <Input
        label="Type your full name to sign"
        placeholder={firstName ? `${firstName} …` : 'Your full name'}
        value={typed}
        onChangeText={setTyped}
        autoCapitalize="words"
        autoComplete="name"
      />
      <Button
        label="Accept and continue"
        size="lg"
        loading={busy()}
        disabled={!isRead || !isAccepted || name.length < 3}
        onPress={accept}
      />
    </Stack>
  );
}

function LoadFailure({ reason, onRetry }: { reason?: string; onRetry: () => void }) {
  return (
    <Card tone="danger" gap="md">
      <Stack role="alert" gap="xs">
        <Text variant="bodyMedium">We could not load your agreement</Text>
        <Text muted>{reason}</Text>
      </Stack>
      <Button label="Try again" onPress={onRetry} />
      <Button
        label="Read and accept it on the web instead"
        variant="outline"
        onPress={() => void openWeb(webUrl('/contracts/sign'))}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  bullet: { marginLeft: 10 },
  rule: { marginVertical: 0 },
  jump: { minHeight: 44, justifyContent: 'center' },
});
