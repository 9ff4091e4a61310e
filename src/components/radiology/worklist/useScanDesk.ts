import { authApi } from '@/core/api/endpoints/auth';
import { fieldsOf, text } from '@/core/base/readers';
import { canOpenLink, openLink } from '@/platform/links';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

const COUNTER = 'quenmara-counter://';

interface ScanDeskWords {
  /** Said when the counter app isn't on this device. */
  missing: string;
  failed: string;
}

/** Takes the person over to the counter app's Scan Desk, signed in. */
export function useScanDesk({ missing, failed }: ScanDeskWords) {
  const { run, busy } = useAction();
  const launchCounterScanDesk = () =>
    run('handoff', () => scanDeskLink(failed), {
      ok: (link) => (link ? null : { message: missing, variant: 'info' }),
      fail: failed,
      // Who has turned to something else by then isn't taken out of the app.
      open: (link) => link && void openLink(link).then((isOpen) => isOpen || toast.error(failed)),
    });
  return { launchCounterScanDesk, isOpening: busy() };
}

/** The way into the counter app; none when that isn't on this device. */
async function scanDeskLink(failed: string): Promise<string | undefined> {
  const answer = await authApi.createAppHandoff({ targetApp: 'counter', redirectPath: '/(tabs)' });
  if (!(await canOpenLink(COUNTER))) return undefined;
  const token = text(fieldsOf(answer).handoffToken);
  if (!token) throw new Error(failed);
  return `${COUNTER}continue?handoffToken=${encodeURIComponent(token)}`;
}
