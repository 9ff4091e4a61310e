import { authApi } from '@/core/api/endpoints/auth';
import { fieldsOf, text } from '@/core/base/readers';
import { canOpenLink, openLink } from '@/platform/links';
import { useAction } from '@/ui/useAction';

const COUNTER = 'quenmara-counter://';

interface ScanDeskWords {
  /** Said when the counter app isn't on this device. */
  missing: string;
  failed: string;
}

/** Takes the person over to the counter app's Scan Desk, signed in. */
export function useScanDesk({ missing, failed }: ScanDeskWords) {
  const { run, busy } = useAction();
  const open = () =>
    run('handoff', () => launchCounterScanDesk(failed), {
      ok: (isInstalled) => (isInstalled ? null : { message: missing, variant: 'info' }),
      fail: failed,
    });
  return { open, isOpening: busy() };
}

/** Gives whether the counter app is on this device; `failed` is said when it is and won't open. */
async function launchCounterScanDesk(failed: string): Promise<boolean> {
  const answer = await authApi.createAppHandoff({ targetApp: 'counter', redirectPath: '/(tabs)' });
  if (!(await canOpenLink(COUNTER))) return false;
  const token = text(fieldsOf(answer).handoffToken);
  if (!token || !(await openLink(`${COUNTER}continue?handoffToken=${encodeURIComponent(token)}`)))
    throw new Error(failed);
  return true;
}
