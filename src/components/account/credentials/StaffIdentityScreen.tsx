import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { moveTo } from '@/components/shell/navigation/moveTo';
import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { signOut } from '@/components/shell/gates/signOut';
import { useHatSwitch } from '@/components/shell/appointments/useHatSwitch';
import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { hasStatus } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import type { PractitionerIdentity, PractitionerRole, ProfessionalCredential } from '@/core/session/practitioner';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { EmptyState } from '@/ui/EmptyState';
import { Screen } from '@/ui/Screen';
import { SectionHeader } from '@/ui/SectionHeader';
import { SkeletonCard } from '@/ui/SkeletonCard';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { toast } from '@/ui/toast';

import { AppointmentCard } from './AppointmentCard';
import { Column, Columns } from '@/ui/Columns';
import { CredentialFormSheet } from './CredentialFormSheet';
import { LicenceCard } from './LicenceCard';
import { attentionTo } from './licences';

/** A practitioner's own record: one identity, the facilities they are appointed to, and the licences they hold. */
export function StaffIdentityScreen() {
  const { data, loading, isRefreshing, error, reload } = useLoad('me', practitionerApi.me, {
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
  const selected = data?.roles.find((role) => role.practitionerRoleId === data.selectedPractitionerRoleId);
  const lost = selected?.status === 'active' ? undefined : selected;
  return (
    <Screen
      scroll
      back={!lost}
      title="Staff identity"
      headerRight={<HeaderActions />}
      refreshing={loading || isRefreshing}
      onRefresh={() => void reload()}
    >
      {data ? <Identity identity={data} lost={lost} onChanged={reload} /> : <SkeletonCard />}
    </Screen>
  );
}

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
  const { wear, busy } = useHatSwitch('Could not switch facility appointment', ({ facilityName, facilityId }) => {
    toast.success(`Switched to ${facilityName ?? facilityId}`);
    moveTo('/(tabs)');
  });
  return (
    <Stack gap="lg">
      <Caption text="One provider identity, site-specific appointments" />
      {lost && <LostAppointment {...lost} />}
      <Columns>
        <Column>
          <ProviderCard {...identity} />
          <Attention licences={credentials} />
          <Stack>
            <SectionHeader title="Facility appointments" style={styles.title} />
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
          </Stack>
        </Column>
        <Column>
          <Licences licences={credentials} onSaved={onChanged} />
        </Column>
      </Columns>
      {lost && <Button label="Sign out" variant="ghost" onPress={() => void signOut()} />}
    </Stack>
  );
}

function LostAppointment({ status, suspensionReason }: PractitionerRole) {
  const { color } = useTheme();
  return (
    <Card
      elevation="none"
      accessibilityRole="alert"
      style={{ backgroundColor: color.dangerSoft, borderColor: color.danger, gap: 4 }}
    >
      <Text variant="heading" tone="danger">
        {`This appointment is ${status}`}
      </Text>
      <Text>
        {suspensionReason ??
          'Clinical access is unavailable in this facility. You may switch to another active appointment.'}
      </Text>
    </Card>
  );
}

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
  const { color } = useTheme();
  const due = licences.flatMap((licence) => {
    const message = attentionTo(licence);
    return message ? [{ message, ...licence }] : [];
  });
  if (!due.length) return null;
  return (
    <Stack>
      <SectionHeader title="Credential attention" style={styles.title} />
      <Card elevation="none" style={{ backgroundColor: color.warningSoft, borderColor: color.warning, gap: 12 }}>
        {due.map(({ credentialId, message, authority, registrationNumber }) => (
          <Stack key={credentialId} gap="xs">
            <Text variant="bodyMedium">{message}</Text>
            <Caption text={`${authority || 'Professional registry'} · ${registrationNumber ?? ''}`} />
          </Stack>
        ))}
      </Card>
    </Stack>
  );
}

function Licences({ licences, onSaved }: { licences: ProfessionalCredential[]; onSaved: () => void }) {
  const role = useAuthStore(({ user }) => user?.role);
  const [form, setForm] = useState<{ visible: boolean; renewing?: ProfessionalCredential }>({ visible: false });
  const add = () => setForm({ visible: true });
  return (
    <Stack>
      <SectionHeader title="Credentials" actionLabel="Add licence" onAction={add} style={styles.title} />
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
          <Button label="Add your licence" onPress={add} style={{ marginTop: 4 }} />
        </Card>
      )}
      <CredentialFormSheet
        key={form.renewing?.credentialId ?? 'new'}
        {...form}
        role={role}
        onClose={() => setForm((now) => ({ ...now, visible: false }))}
        onSaved={onSaved}
      />
    </Stack>
  );
}

const styles = StyleSheet.create({
  title: { paddingBottom: 0 },
});
