/*
 * Joins three sources into one status line: the write queue, the network state and the
 * laboratory's remaining leased codes. resolveProOfflinePillState turns them into a single state,
 * or none, and the pill draws its label with a button for each remedy. Pressing a button only
 * hands its kind to remedy; the pill changes when the queue or the network does.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { labOfflineLeaseStorage } from '@/core/data/labOfflineLease';
import { useLoad } from '@/core/data/useLoad';
import { useNetworkState } from '@/core/data/useNetworkState';
import { useSyncQueue } from '@/core/data/useSyncQueue';
import { useAuthStore } from '@/core/session/authStore';
import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { remedy, resolveProOfflinePillState } from './queueState';

/** What keeps this device's writes from the server, in one line on a dark header. */
export function ProOfflineSyncPill() {
  const { fontFamily } = useTheme();
  const queue = useSyncQueue();
  const { online } = useNetworkState();
  // Both counts go into the key, so going from 3 pending to 2 triggers a new count of the codes.
  const state = resolveProOfflinePillState(queue, online, useLeaseCodes(`${queue.pending} ${queue.failed}`));
  // This return has to stay below the hooks: React needs the same hooks to run on each render,
  // whether or not there is something to show.
  if (!state) return null;

  // A state without remedies gets no buttons, and one without isCritical is drawn calm.
  const { mode, label, remedies = [], isCritical } = state;
  return (
    <View style={[styles.pill, isCritical ? styles.critical : styles.calm]}>
      <View style={styles.state}>
        {mode === 'syncing' ? (
          <ActivityIndicator aria-hidden size="small" color="#FFFFFF" />
        ) : (
          <View style={[styles.dot, { backgroundColor: isCritical ? '#FBBF24' : '#34D399' }]} />
        )}
        <Text variant="caption" color="#FFFFFF" style={{ flexShrink: 1, fontFamily: fontFamily.semibold }}>
          {label}
        </Text>
      </View>
      {remedies.map(([does, kind], place) => (
        <Pressable
          key={kind}
          role="button"
          aria-label={does}
          hitSlop={{ top: 12, bottom: 12 }}
          onPress={() => remedy(kind)}
          style={[styles.button, place === 0 ? styles.first : styles.second]}
        >
          <Text variant="caption" color="#FFFFFF" strong>
            {does}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/** The tube codes left to the person's laboratory, counted anew whenever a write was added or sent. */
function useLeaseCodes(after: string): number {
  // Without a facility the key is null and no lease is loaded.
  const labId = useAuthStore(({ user }) => user?.facilityId);
  // The loader does not use the counts; they are in the key only to make it change when the queue
  // does.
  const { data } = useLoad(labId ? `${labId} ${after}` : null, () => labOfflineLeaseStorage.getLease(labId), {
    on: 'open',
    keep: true,
  });
  return labOfflineLeaseStorage.remainingCodes(data).length;
}

/**
 * The translucent fills and white text rely on a dark background behind the pill.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    maxWidth: '100%',
    marginTop: 8,
    borderRadius: 16,
    borderWidth: 1,
    paddingHorizontal: 10,
    paddingVertical: 5,
  },
  state: { flexDirection: 'row', alignItems: 'center', gap: 6, flexShrink: 1 },
  critical: { backgroundColor: 'rgba(245, 158, 11, 0.22)', borderColor: 'rgba(251, 191, 36, 0.7)' },
  calm: { backgroundColor: 'rgba(255, 255, 255, 0.14)', borderColor: 'rgba(255, 255, 255, 0.28)' },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
  button: { borderRadius: 999, paddingHorizontal: 8, paddingVertical: 2 },
  first: { backgroundColor: 'rgba(255, 255, 255, 0.2)' },
  second: { backgroundColor: 'rgba(15, 23, 42, 0.35)' },
});
