import { useState } from 'react';

import { signOutToLogin } from '@/components/shell/gates/signOut';
import { accountApi } from '@/core/api/endpoints/account';
import { syncQueue } from '@/core/api/syncQueue';
import { fieldsOf, text } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { closureStatusCopy } from '@/core/rules/accountClosureCopy';
import { dots, inWords, plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { biometricStorage } from '@/core/session/biometricVault';
import { userIdOf } from '@/core/session/sessionUser';
import { BackNav } from '@/ui/BackNav';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { briefly } from '@/ui/sending/briefly';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ClosureForm } from './ClosureForm';

interface ClosureCase {
  status: string;
  caseId?: string;
}

/** Asks for the account to be closed, and follows the request. */
export function DeleteAccountScreen() {
  const closure = usePoll(async () => ({ request: readOpenRequest(await accountApi.getDeletion()) }), {
    interval: 15_000,
  });
  const { refresh } = closure;
  // Still there for who takes a request back and files another.
  const [reason, setReason] = useState('');
  return (
    <Screen
      scroll
      headerLeft={<BackNav fallback="/(tabs)/profile" />}
      title="Delete account"
      subtitle="Close your Quenmara Pro account and remove personal login access across devices."
      gap="base"
    >
      {/* Who can't see whether there is a request makes no second one. */}
      <RecordState of={closure} skeletons={2} whenStale="nothing" fail="Could not read whether a request is open.">
        {({ request }) =>
          request ? (
            <ClosureStatus closure={request} refresh={refresh} />
          ) : (
            <ClosureForm reason={reason} onReason={setReason} refresh={refresh} />
          )
        }
      </RecordState>
    </Screen>
  );
}

function readOpenRequest(answer: unknown): ClosureCase | undefined {
  const { status, caseId } = fieldsOf(answer);
  const isOpen = typeof status === 'string' && status !== 'cancelled' && status !== 'denied';
  return isOpen ? { status, caseId: text(caseId) } : undefined;
}

const CANCELLABLE = ['requested', 'identity_verified', 'under_review', 'care_hold'];

function ClosureStatus({ closure, refresh }: { closure: ClosureCase; refresh: () => Promise<void> }) {
  const { status, caseId } = closure;
  const { label, detail } = closureStatusCopy(status);
  const email = useAuthStore(({ user }) => user?.email);
  const { run, busy } = useAction();
  const cancel = () =>
    run('cancel', accountApi.cancelDeletion, {
      ok: 'Account-closure request cancelled',
      fail: 'This request can no longer be cancelled',
      refresh,
    });
  const [unsent, setUnsent] = useState<string[]>([]);
  const clear = async () => {
    await briefly(() => syncQueue.sendNow());
    const left = syncQueue.getState().actions.map(({ label }) => label);
    if (left.length) setUnsent(left);
    else await signOutAndClear();
  };
  return (
    <>
      <Card tone="warning" gap="sm">
        <CardHead title={label}>
          <StatusBadge tone="warning" label={inWords(status)} />
        </CardHead>
        <Text>{detail}</Text>
        <Caption text={dots(`Account: ${email || 'Registered staff account'}`, caseId && `Case ID: ${caseId}`)} />
      </Card>
      {CANCELLABLE.includes(status) && (
        <Button label="Cancel deletion request" variant="outline" loading={busy('cancel')} onPress={cancel} />
      )}
      <Button
        label="Sign out & clear this device"
        variant="danger"
        loading={busy('clear')}
        onPress={() => run('clear', clear)}
      />
      <ConfirmSheet
        visible={unsent.length > 0}
        title={`Lose ${plural(unsent.length, 'unsent record')}?`}
        text="The server has yet to get what you wrote here. Cleared now, it is lost for good."
        verb="Clear and lose them"
        cancel="Keep them and stay signed in"
        danger
        onConfirm={() => void signOutAndClear()}
        onClose={() => setUnsent([])}
      >
        <Bullets lines={unsent} />
      </ConfirmSheet>
    </>
  );
}

/** Leaves nothing of the person on the device. A server that can't be reached delays none of it. */
async function signOutAndClear(): Promise<void> {
  const userId = userIdOf(useAuthStore.getState().user);
  const signedOut = signOutToLogin();
  await Promise.all([signedOut, biometricStorage.clear(), userId && syncQueue.removeOwned(userId)]);
}
