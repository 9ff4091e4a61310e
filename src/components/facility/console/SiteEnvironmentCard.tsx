import { useAuthStore } from '@/core/session/authStore';
import {
  canAccountSwitchToLive,
  canUserSwitchEnvironment,
  isDedicatedDemoSandboxAccount,
} from '@/core/session/environment';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { useAction } from '@/ui/sending/useAction';

const SANDBOX = {
  title: '🟠 Sandbox Onboarding Active',
  text: 'Try walk-ins, reports, and Credit Book freely. Go Live in 1 tap when ready for real patients.',
  button: 'Go Live Now',
  left: 'Live Mode activated! Ready for real patients.',
};

const LIVE = {
  title: '🟢 Live Production Active',
  text: 'Real patient orders, QR PDFs, Credit Book & payouts enabled. Return to Sandbox anytime to train staff.',
  button: 'Sandbox Mode',
  left: 'Switched to Sandbox Onboarding Mode',
};

/** Practice or real patients, in one press. */
export function SiteEnvironmentCard() {
  const { user, isSandbox, graduateAccountToLive, setSandboxMode } = useAuthStore();
  const { run, busy } = useAction();
  const canSwitch = canUserSwitchEnvironment(user);
  if (isDedicatedDemoSandboxAccount(user) || !(canSwitch || canAccountSwitchToLive(user))) return null;

  const { title, text, button, left } = isSandbox ? SANDBOX : LIVE;
  // An account that is itself one for practice moves to live at the server; for the others it is this device's choice.
  const send = () => (isSandbox && !canSwitch ? graduateAccountToLive() : setSandboxMode(!isSandbox));
  // Every screen starts over in the other environment, this one too.
  const words = { ok: left, fail: 'Could not switch environment mode', buzz: 'success' } as const;
  return (
    <Card gap="md" tone={isSandbox ? 'warning' : 'primary'} tinted={!isSandbox}>
      <CardHead title={title} caption={text} />
      <Button
        label={busy() ? 'Switching…' : button}
        size="sm"
        variant={isSandbox ? 'primary' : 'outline'}
        loading={busy()}
        onPress={() => run('switch', send, words)}
      />
    </Card>
  );
}
