import { type Href, router } from 'expo-router';

import { labelOf } from '@/core/rules/words';
import { AccessErrorState } from '@/ui/AccessErrorState';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Text } from '@/ui/Text';

import type { CredentialGateState } from './useCredentialGate';

interface CredentialRequiredCardProps {
  state: CredentialGateState;
  title?: string;
}

/** Says why somebody may not work clinically, and leads to what helps; nothing for everybody else. */
export function CredentialRequiredCard({ state, title = 'Complete your credentials' }: CredentialRequiredCardProps) {
  const { blocked, status, unverifiable, refresh } = state;
  if (!blocked) {
    return (
      <AccessErrorState
        error={unverifiable}
        // The server's refusal names the place where it can be put right.
        onAction={(href) => router.push(href as Href)}
        onRetry={refresh}
      />
    );
  }
  // Only somebody else can lift a suspension.
  const lead = status?.status === 'suspended' ? undefined : () => router.push('/staff-identity');
  return (
    <Card title={title} tone="warning" tinted elevation="none">
      <Text>
        {status?.message ??
          'Your professional licence must be verified before you can go online or open patient records.'}
      </Text>
      <SmallButtons
        variant="outline"
        buttons={[{ label: labelOf(NEXT_STEPS, status?.status, 'View credential status'), onPress: lead }]}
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
