import { type ReactNode, useState } from 'react';

import { useHatSwitch } from '@/components/shell/appointments/useHatSwitch';
import { signOut } from '@/components/shell/gates/signOut';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { hasStatus } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import type { PractitionerIdentity, PractitionerRole, ProfessionalCredential } from '@/core/session/practitioner';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { SectionHeader, type SectionHeaderProps } from '@/ui/SectionHeader';
import { briefly } from '@/ui/sending/briefly';
import { SkeletonCard } from '@/ui/SkeletonCard';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { AppointmentCard } from './AppointmentCard';
import { CredentialFormSheet } from './CredentialFormSheet';
import { LicenceCard } from './LicenceCard';
import { attentionTo, registryLine } from './licences';

/** A practitioner's own record: one identity, the facilities they are appointed to, and the licences they hold. */
export function StaffIdentityScreen() {
  const { data, loading, isRefreshing, error, reload } = useLoad('me', loadIdentity, {
    fail: 'Could not load your staff identity',
  });
  if (error && !data && !loading) {
    return hasStatus(error, 404) ? (
      <NoRecord onRetry={reload} />
    ) : (
      <Screen title="Staff identity" headerRight={<HeaderActions />}>
        <EmptyState title="Identity unavailable" description={error.message} actionLabel="Retry" onAction={reload} />
      </Screen>
    );
  }
  const selected = data && selectedOf(data);
  const lost = selected?.status === 'active' ? undefined : selected;
  return (
    <Screen
      scroll
      back={!lost}
      title="Staff identity"
      subtitle="One provider identity, site-specific appointments"
      headerRight={<HeaderActions />}
      refreshing={loading || isRefreshing}
      onRefresh={() => void reload()}
    >
      {data ? <Identity identity={data} lost={lost} onChanged={reload} /> : <SkeletonCard />}
    </Screen>
  );
}

/** An appointment that has been approved or suspended since lets its person work, or doesn't: the session has to know. */
async function loadIdentity(): Promise<PractitionerIdentity> {
  const identity = await practitionerApi.me();
  const { user, refreshMe } = useAuthStore.getState();
  const known = user?.selectedPractitionerRoleStatus;
  if (known && known !== selectedOf(identity)?.status) await briefly(refreshMe);
  return identity;
}

const selectedOf = ({ roles, selectedPractitionerRoleId }: PractitionerIdentity) =>
  roles.find((role) => role.practitionerRoleId === selectedPractitionerRoleId);

const NoRecord = ({ onRetry }: { onRetry: () => void }) => (
  <Screen scroll title="Staff identity" headerRight={<HeaderActions />} gap="sm">
    <EmptyState
      emoji="🪪"
      title="No practitioner record yet"
      description="Your account exists, but no facility has created your practitioner identity. Until an administrator appoints you, a licence cannot be attached to anything — so this cannot be done from the app."
    />
    <Button
      label="Open my credentials on the web"
      variant="outline"
      onPress={() => void openWeb(webUrl('/staff/me'))}
    />
    <Button label="Retry" variant="ghost" onPress={onRetry} />
  </Screen>
);

interface IdentityProps {
  identity: PractitionerIdentity;
  /** The appointment that the person works under, when it isn't active any more. */
  lost?: PractitionerRole;
  onChanged: () => void;
}

function Identity({ identity, lost, onChanged }: IdentityProps) {
  const { roles, credentials, selectedPractitionerRoleId } = identity;
  const { wear, busy } = useHatSwitch({
    ok: ({ facilityName, facilityId }) => `Switched to ${facilityName ?? facilityId}`,
    fail: 'Could not switch facility appointment',
  });
  return (
    <Stack gap="lg">
      {lost && <LostAppointment {...lost} />}
      <Columns>
        <Column>
          <ProviderCard {...identity} />
          <Attention licences={credentials} />
          <Group title="Facility appointments">
            {roles.map((role) => (
              <AppointmentCard
                key={role.practitionerRoleId}
                appointment={role}
                isCurrent={role.practitionerRoleId === selectedPractitionerRoleId}
                isSwitching={busy(role.practitionerRoleId)}
                disabled={busy()}
                onSwitch={() => wear(role)}
              />
            ))}
            {!roles.length && (
              <EmptyState
                emoji="🏥"
                title="No facility appointments"
                description="Your retained practitioner identity exists, but no site appointment is available. Ask an administrator to create or reactivate one."
              />
            )}
          </Group>
        </Column>
        <Column>
          <Licences licences={credentials} onSaved={onChanged} />
        </Column>
      </Columns>
      {lost && <Button label="Sign out" variant="ghost" onPress={() => void signOut()} />}
    </Stack>
  );
}

const LostAppointment = ({ status, suspensionReason }: PractitionerRole) => (
  <Card tone="danger" tinted elevation="none" gap="xs" accessibilityRole="alert">
    <Text variant="heading" tone="danger">
      {`This appointment is ${status}`}
    </Text>
    <Text>
      {suspensionReason ??
        'Clinical access is unavailable in this facility. You may switch to another active appointment.'}
    </Text>
  </Card>
);

const ProviderCard = ({ globalProviderId, status, identityAssurance }: PractitionerIdentity) => (
  <Card elevation="md" gap="sm">
    <Caption text="Global provider ID" />
    <Text variant="title" selectable>
      {globalProviderId ?? 'Issuing…'}
    </Text>
    <Row wrap top="xs">
      <StatusBadge status={status ?? 'pending'} label={status ? undefined : 'Loading'} />
      {identityAssurance && <StatusBadge tone="info" label={`Identity level ${identityAssurance}`} />}
    </Row>
  </Card>
);

function Attention({ licences }: { licences: ProfessionalCredential[] }) {
  const due = licences.filter(attentionTo);
  if (!due.length) return null;
  return (
    <Group title="Credential attention">
      <Card tone="warning" tinted elevation="none" gap="md">
        {due.map((licence) => (
          <Stack key={licence.credentialId} gap="xs">
            <Text variant="bodyMedium">{attentionTo(licence)}</Text>
            <Caption text={registryLine(licence, 'Professional registry')} />
          </Stack>
        ))}
      </Card>
    </Group>
  );
}

function Licences({ licences, onSaved }: { licences: ProfessionalCredential[]; onSaved: () => void }) {
  const role = useAuthStore(({ user }) => user?.role);
  const [form, setForm] = useState<{ visible: boolean; renewing?: ProfessionalCredential }>({ visible: false });
  const add = () => setForm({ visible: true });
  return (
    <Group title="Credentials" actionLabel="Add licence" onAction={add}>
      {licences.map((licence) => (
        <LicenceCard
          key={licence.credentialId}
          licence={licence}
          onRenew={() => setForm({ visible: true, renewing: licence })}
        />
      ))}
      {!licences.length && (
        <Card title="No licence on file">
          <Text muted>
            Clinical access stays blocked until a licence is registered and verified. You can submit it here — an
            administrator verifies it against the registry.
          </Text>
          <Button label="Add your licence" onPress={add} />
        </Card>
      )}
      <CredentialFormSheet
        key={form.renewing?.credentialId ?? 'new'}
        {...form}
        role={role}
        onClose={() => setForm((now) => ({ ...now, visible: false }))}
        onSaved={onSaved}
      />
    </Group>
  );
}

const Group = ({ children, ...header }: SectionHeaderProps & { children: ReactNode }) => (
  <Stack gap="none">
    <SectionHeader {...header} />
    <Stack>{children}</Stack>
  </Stack>
);
