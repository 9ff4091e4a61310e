import { authApi } from '@/core/api/endpoints/auth';
import { fieldsOf, text } from '@/core/base/readers';
import { canOpenLink, openLink } from '@/platform/links';
import { useAction } from '@/ui/useAction';

const COUNTER = 'quenmara-counter://';
const FAILED = 'Could not launch Counter Scan Desk';

/** Takes the person over to the counter app's Scan Desk, signed in. */
export function useScanDesk() {
  const { run } = useAction();
  return () =>
    run('handoff', () => launchCounterScanDesk(FAILED), {
      ok: (isInstalled) =>
        isInstalled ? null : { message: 'Install Quenmara Counter to open Scan Desk directly.', variant: 'info' },
      fail: FAILED,
    });
}

/** Gives whether the counter app is on this device; `failed` is said when it is and won't open. */
export async function launchCounterScanDesk(failed: string): Promise<boolean> {
  const answer = await authApi.createAppHandoff({ targetApp: 'counter', redirectPath: '/(tabs)' });
  if (!(await canOpenLink(COUNTER))) return false;
  const token = text(fieldsOf(answer).handoffToken);
  if (!token || !(await openLink(`${COUNTER}continue?handoffToken=${encodeURIComponent(token)}`)))
    throw new Error(failed);
  return true;
}
