import { type ErrorBoundaryProps, router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { crashReporter } from '@/platform/crashReporter';
import { Pressable } from '@/ui/Pressable';

/** Stands in for the whole app when drawing it fails, and so leans on nothing of it, not even the theme. */
export function ErrorScreen({ error, retry }: Partial<ErrorBoundaryProps> & { error: unknown }) {
  useEffect(() => {
    const failure = error instanceof Error ? error : new Error(String(error ?? 'Unknown error'));
    console.error('[ProErrorBoundary]', failure.message, failure.stack ?? '');
    crashReporter.record(failure);
  }, [error]);

  const goHome = () => {
    openLanding();
    // The new route alone doesn't take this screen away.
    void retry?.();
  };
  const { message } = (error ?? {}) as Partial<Error>;
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        Something went wrong
      </Text>
      <Text style={styles.message}>{message || 'An unexpected error occurred in Quenmara Pro.'}</Text>
      <View style={styles.buttons}>
        {retry && (
          <Pressable role="button" onPress={() => void retry()} style={[styles.button, styles.filled]}>
            <Text style={styles.filledLabel}>Try Again</Text>
          </Pressable>
        )}
        <Pressable role="button" onPress={goHome} style={[styles.button, styles.outlined]}>
          <Text style={styles.outlinedLabel}>Return Home</Text>
        </Pressable>
      </View>
    </View>
  );
}

function openLanding() {
  try {
    router.replace('/landing');
  } catch {
    // The router may be what failed.
  }
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#0B1426' },
  title: { marginBottom: 8, color: '#ffffff', fontSize: 20, fontWeight: '700', textAlign: 'center' },
  message: { maxWidth: 320, marginBottom: 24, color: '#cbd5e1', fontSize: 14, lineHeight: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 12 },
  button: { minHeight: 48, paddingHorizontal: 20, justifyContent: 'center', borderRadius: 10 },
  filled: { backgroundColor: '#1E40AF' },
  filledLabel: { color: '#ffffff', fontSize: 14, fontWeight: '700' },
  outlined: { borderWidth: 1, borderColor: '#475569' },
  outlinedLabel: { color: '#e2e8f0', fontSize: 14, fontWeight: '600' },
});
