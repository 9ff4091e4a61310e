import { type Href, router } from 'expo-router';
import type { StyleProp, ViewStyle } from 'react-native';

import { labelOf } from '@/core/rules/words';
import { AccessErrorState } from '@/ui/AccessErrorState';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import type { CredentialGateState } from './useCredentialGate';

interface CredentialRequiredCardProps {
  state: CredentialGateState;
  title?: string;
  style?: StyleProp<ViewStyle>;
}

/** Says why somebody may not work clinically, and leads to what helps; nothing for everybody else. */
export function CredentialRequiredCard(props: CredentialRequiredCardProps) {
  const { state, title = 'Complete your credentials', style } = props;
  const { color } = useTheme();
  const { blocked, status, unverifiable, refresh } = state;
  if (!blocked) {
    return (
      <AccessErrorState
        error={unverifiable}
        // The server's refusal names the place where it can be put right.
        onAction={(href) => router.push(href as Href)}
        onRetry={refresh}
        style={style}
      />
    );
  }
  // Only somebody else can lift a suspension.
  const lead = status?.status === 'suspended' ? undefined : () => router.push('/staff-identity');
  return (
    <Card elevation="none" style={[{ backgroundColor: color.warningSoft, borderColor: color.warning, gap: 8 }, style]}>
      <Text variant="heading">{title}</Text>
      <Text>
        {status?.message ??
          'Your professional licence must be verified before you can go online or open patient records.'}
      </Text>
      <Button
        label={labelOf(NEXT_STEPS, status?.status, 'View credential status')}
        variant="outline"
        size="sm"
        fullWidth={false}
        onPress={lead}
        style={{ alignSelf: 'flex-start', marginTop: 4 }}
      />
    </Card>
  );
}

const NEXT_STEPS = {
  no_practitioner_identity: 'Complete staff onboarding',
  no_credential: 'Add your licence',
  expired: 'Renew your licence',
  additional_info_required: 'Submit additional information',
  suspended: 'Contact your facility admin',
  unverifiable: 'Re-submit credentials',
  unknown_error: 'Retry verification',
};
