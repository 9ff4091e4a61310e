import { type AuthState, useAuthStore } from '@/core/session/authStore';
import {
  canAccountSwitchToLive,
  canStoreOwnerGoLive,
  canUserSwitchEnvironment,
  isSandboxFeatureDisabled,
} from '@/core/session/environment';
import type { SessionUser } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

/** Practice or real patients: the switch between them, or what the person can ask for. Nothing for those with neither. */
export function EnvironmentCard() {
  const user = useAuthStore((session) => session.user);
  const offer = OFFERS.find(({ holds }) => holds(user));
  const canSwitch = canUserSwitchEnvironment(user);
  if (!canSwitch && !offer) return null;
  return (
    <Section title="Environment Mode">
      <Card gap="md">{canSwitch ? <EnvironmentSwitch /> : offer && <EnvironmentOffer {...offer} />}</Card>
    </Section>
  );
}

const State = ({ title, note }: { title: string; note: string }) => (
  <Stack gap="xs">
    <Text variant="bodyMedium">{title}</Text>
    <Caption text={note} />
  </Stack>
);

const MODES = [
  { value: 'live', label: '🟢 Live' },
  { value: 'sandbox', label: '🟠 Sandbox' },
] as const;

function EnvironmentSwitch() {
  const { isSandbox, setSandboxMode } = useAuthStore();
  const choose = async (mode: 'live' | 'sandbox') => {
    await setSandboxMode(mode === 'sandbox');
    toast.info(mode === 'sandbox' ? 'Switched to Sandbox Mode' : 'Switched to Live Mode');
  };
  return (
    <>
      {isSandbox ? (
        <State
          title="🟠 Sandbox Training Mode"
          note="Test environment active. Real patients and payments are unaffected."
        />
      ) : (
        <State
          title="🟢 Live Production Mode"
          note="Live environment active. Switch to Sandbox anytime for practice."
        />
      )}
      <SegmentedTabs options={MODES} value={isSandbox ? 'sandbox' : 'live'} onChange={(mode) => void choose(mode)} />
    </>
  );
}

interface Offer {
  holds: (user: SessionUser | null) => boolean;
  title: string;
  note: string;
  button: string;
  send: (session: AuthState) => Promise<void>;
  ok: string;
  fail: string;
  /** Somebody else decides, and the person asks once. */
  isRequest?: true;
}

/** The first that holds is made. */
const OFFERS: Offer[] = [
  {
    holds: canStoreOwnerGoLive,
    title: '🟠 Store in Sandbox Onboarding',
    note: 'Ready to accept live orders? Switch your store to Live Mode. You can switch back to Sandbox anytime.',
    button: 'Switch Store to Live Mode',
    send: ({ goLiveStore, user }) => goLiveStore(user?.facilityId),
    ok: 'Store switched to Live Mode.',
    fail: 'Could not switch store to Live Mode',
  },
  {
    holds: canAccountSwitchToLive,
    title: '🟠 Account in Sandbox Onboarding',
    note: 'Ready to work with real patients and charges? Switch your facility account to Live Mode. You can return to Sandbox anytime.',
    button: 'Switch to Live Mode',
    send: ({ graduateAccountToLive }) => graduateAccountToLive(),
    ok: 'Switched to Live Mode.',
    fail: 'Could not switch to Live Mode',
  },
  {
    holds: isSandboxFeatureDisabled,
    title: '🔒 Live Mode Only',
    note: 'Sandbox Mode was turned off by your facility admin or store owner to prevent accidental training entries.',
    button: 'Request Sandbox Access',
    send: ({ requestSandboxAccess }) => requestSandboxAccess('Requested Sandbox access from Quenmara Pro'),
    ok: 'Request sent to your administrator.',
    fail: 'Could not submit request',
    isRequest: true,
  },
];

function EnvironmentOffer({ title, note, button, send, ok, fail, isRequest }: Offer) {
  const session = useAuthStore();
  const { run, busy } = useAction();
  const isRequested = !!isRequest && session.user?.sandboxAccessRequested === true;
  return (
    <>
      <State title={title} note={note} />
      <Button
        label={isRequested ? '📩 Sandbox Access Requested' : button}
        variant={isRequest ? 'outline' : 'primary'}
        disabled={isRequested}
        loading={busy()}
        onPress={() => void run('send', () => send(session), { ok, fail })}
      />
    </>
  );
}
