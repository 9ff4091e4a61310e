import { ActivityIndicator, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { accountApi } from '@/core/api/endpoints/account';
import { fieldsOf, text } from '@/core/base/readers';
import { humanizeRole } from '@/core/rules/roles';
import { titleCase } from '@/core/rules/words';
import { authStore, useAuthStore } from '@/core/session/authStore';
import { fullNameOf, userIdOf } from '@/core/session/sessionUser';
import { imagePicker } from '@/platform/imagePicker';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { toast } from '@/ui/toast';

/** Who is signed in, with a photo of their choice. */
export function IdentityCard({ facilityLabel }: { facilityLabel: string }) {
  const user = useAuthStore((session) => session.user);
  const { photoURL, profile, email, role, facilityId } = user ?? {};
  const name = fullNameOf(profile) || 'Staff member';
  return (
    <Card elevation="md">
      <Row gap="base">
        <View>
          <Avatar name={name} uri={photoURL || profile?.avatarUrl || profile?.avatar} size={72} tone="secondary" />
          <PhotoButton />
        </View>
        <Stack gap="xs" grow>
          <Text variant="heading">{name}</Text>
          <Caption text={email} />
          <Row wrap top="sm">
            <StatusBadge tone="success" label={titleCase(humanizeRole(role))} />
            {!!facilityId && <StatusBadge tone="info" label={facilityLabel} dot={false} />}
          </Row>
        </Stack>
      </Row>
    </Card>
  );
}

function PhotoButton() {
  const { color } = useTheme();
  const { run, busy } = useAction();
  const upload = () =>
    run('photo', changePhoto, {
      ok: (isChanged) => (isChanged ? 'Profile picture updated' : null),
      fail: 'Could not upload photo. Please try again.',
      say: toast.info,
    });
  return (
    <Pressable
      role="button"
      aria-label="Upload profile photo"
      aria-busy={busy()}
      disabled={busy()}
      hitSlop={8}
      onPress={() => void upload()}
      style={[styles.camera, { backgroundColor: color.primary, borderColor: color.card }]}
    >
      {busy() ? (
        <ActivityIndicator aria-hidden size={14} color={color.onPrimary} />
      ) : (
        <Svg width={16} height={16} viewBox="0 0 24 24" fill="none" stroke={color.onPrimary} strokeWidth={2.2}>
          <Path strokeLinejoin="round" d="M3 8h4l2-3h6l2 3h4v11H3Z" />
          <Circle cx={12} cy={13} r={3.5} />
        </Svg>
      )}
    </Pressable>
  );
}

/** Whether there is a new photo: the person may have thought better of it. */
async function changePhoto(): Promise<boolean> {
  const asker = userIdOf(authStore.getState().user);
  const photo = await imagePicker.pickSquare();
  if (!photo) return false;
  const answer = fieldsOf(await accountApi.uploadAvatar(photo));
  const photoURL = text(answer.photoURL, fieldsOf(answer.data).photoURL);
  const { user, setUser } = authStore.getState();
  if (user && photoURL && userIdOf(user) === asker) {
    setUser({ ...user, photoURL, profile: { ...user.profile, avatarUrl: photoURL } });
  }
  return true;
}

const styles = StyleSheet.create({
  camera: {
    position: 'absolute',
    right: -6,
    bottom: -6,
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
