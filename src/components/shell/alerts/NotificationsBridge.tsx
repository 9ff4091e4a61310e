import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { markNotificationReadDurably } from '@/core/api/endpoints/notifications';
import { text } from '@/core/base/readers';
import { authStore, latestPerson, scopeOf, useAuthStore } from '@/core/session/authStore';
import { comeBack } from '@/core/session/idle';
import { isKioskLocked, useKioskLock } from '@/core/session/kioskLock';
import { configureNotificationHandler } from '@/core/session/push';
import { setPostAuthRedirect } from '@/core/session/redirect';
import { userIdOf } from '@/core/session/sessionUser';
import { devicePush, type PushNotification } from '@/platform/push';
import { Caption } from '@/ui/Caption';
import { Disc } from '@/ui/Disc';
import { haptic } from '@/ui/haptic';
import { Pressable } from '@/ui/Pressable';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { publishToast, sheetsOpen } from '@/ui/toast';
import { Transient } from '@/ui/Transient';

import { DismissButton } from '../DismissButton';
import { notificationRoute } from './notificationRoute';

const SHOWN_MS = 5_000;

/** Turns notifications into places: those tapped, and those that arrive while the app is open. */
export function NotificationsBridge() {
  const person = useAuthStore((session) => scopeOf(session) && (userIdOf(session.user) ?? ''));
  const isKiosk = useKioskLock(({ isLocked }) => isLocked);

  useEffect(() => {
    configureNotificationHandler();
    const stops = [
      devicePush.onTapped((notification) => openTapped(notification)),
      useKioskLock.subscribe(({ isLocked, endsWithStepIn }) => {
        if (!isLocked && !endsWithStepIn) openWaiting();
      }),
    ];
    let isHere = true;
    devicePush.getLaunchTap().then(
      (notification) => isHere && notification && openTapped(notification, true),
      () => {},
    );
    return () => {
      isHere = false;
      stops.forEach((stop) => stop());
    };
  }, []);

  // What staff are told is not for the patient at the kiosk, for the next person, nor for whoever finds the phone.
  return person !== undefined && !isKiosk && <Arrivals key={person} />;
}

/** What arrives for the person who is at work with the app. It goes with them. */
function Arrivals() {
  const [arrived, setArrived] = useState<{ number: number; notification: PushNotification }>();
  useEffect(
    () =>
      devicePush.onReceived((notification) => {
        setArrived((last) => ({ number: (last?.number ?? 0) + 1, notification }));
        tellInSheet(notification);
      }),
    [],
  );

  if (!arrived) return undefined;
  const close = () => setArrived((now) => (now === arrived ? undefined : now));
  return <Banner key={arrived.number} notification={arrived.notification} onClose={close} />;
}

/** An open sheet covers the banner, and a press on it there would close the sheet: the news is told inside, as a toast. */
function tellInSheet({ title, body }: PushNotification): void {
  if (!sheetsOpen()) return;
  publishToast({ message: [title || 'Notification', body].filter(Boolean).join(': '), duration: SHOWN_MS });
}

/** The last tap that was dealt with: the one that starts the app is told twice. */
let lastTap: string | undefined;

function openTapped({ id, data }: PushNotification, atLaunch = false): void {
  if (id && id === lastTap) return;
  lastTap = id;
  if (follow(data, atLaunch)) markRead(data);
}

/** What was tapped while a patient had the device: it opens when staff have it back. */
let waiting: PushNotification['data'] | undefined;

function openWaiting(): void {
  const data = waiting;
  waiting = undefined;
  if (data && follow(data)) markRead(data);
}

/** Tells whether the notification leads anywhere. */
function follow(data: PushNotification['data'], atLaunch = false): boolean {
  // The tap may come before the word that the app is in front: a session that ends with it must not take the place along.
  comeBack();
  const { status, user } = authStore.getState();
  const route = notificationRoute(data, user?.role);
  if (!route) return false;
  if (isKioskLocked()) {
    waiting = data;
    return false;
  }
  if (status === 'authenticated') {
    // Over what is on show, unless it is that: a second one would hide what was typed there.
    router.navigate(route);
  } else {
    // The route guard opens it once they have signed in; at the start it also shows the way in.
    setPostAuthRedirect(route, latestPerson());
    if (!atLaunch) router.navigate('/(auth)/login');
  }
  return true;
}

/** Beside the way, never before it: an emergency opens whatever becomes of its mark. */
function markRead({ notificationId }: PushNotification['data']): void {
  const id = text(notificationId);
  if (id && authStore.getState().status === 'authenticated') markNotificationReadDurably(id).catch(() => {});
}

function Banner({ notification, onClose }: { notification: PushNotification; onClose: () => void }) {
  const { color, shadow } = useTheme();
  const { top } = useSafeAreaInsets();
  const { title, body, data } = notification;
  const open = () => {
    haptic.select();
    onClose();
    follow(data);
    markRead(data);
  };
  return (
    <Transient duration={SHOWN_MS} shift={28} onGone={onClose} style={[styles.layer, { top: top + 8 }]}>
      <View style={[styles.card, shadow.lg, { backgroundColor: color.surface, borderColor: color.border }]}>
        <Pressable role="button" aria-live="polite" onPress={open} style={styles.content}>
          <Disc mark="🔔" size={34} tone="primary" />
          <Stack gap="none" grow>
            <Text variant="bodyMedium" numberOfLines={1}>
              {title || 'Notification'}
            </Text>
            <Caption numberOfLines={2} text={text(body)} />
          </Stack>
        </Pressable>
        <DismissButton label="Dismiss" onPress={onClose} />
      </View>
    </Transient>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', left: 12, right: 12, zIndex: 10000 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    borderRadius: 16,
    borderWidth: 1,
  },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
});
