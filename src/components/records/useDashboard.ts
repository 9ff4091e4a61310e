import { openPatientChart } from '@/components/queue/links';
import { loadPendingRefills, withoutRefill } from '@/components/queue/refills/refills';
import { useCanManageRefills, useRefillDesk } from '@/components/queue/refills/useRefillDesk';
import { soon } from '@/core/base/within';
import { useLoad } from '@/core/data/useLoad';

interface DashboardOptions {
  /** How many refill requests are asked for. */
  limit: number;
  fail: string;
  enabled?: boolean;
}

/** A doctor's tab, read at each visit together with the refill requests that wait; those may fail unnoticed. */
export function useDashboard<Data extends object>(load: () => Promise<Data>, options: DashboardOptions) {
  const { limit, fail, enabled = true } = options;
  const canManage = useCanManageRefills();
  const loadAll = async () => {
    const waiting = canManage ? loadPendingRefills(limit).catch(() => []) : Promise.resolve([]);
    const data = await load();
    // Where every answer is slow, this one is no later than the others.
    return { ...data, refills: await soon(waiting).catch(() => []) };
  };
  const read = useLoad(enabled ? String(canManage) : null, loadAll, { fail });
  const { update, reload } = read;
  const desk = useRefillDesk({
    onAnswered: (id) => {
      update((held) => ({ ...held, refills: withoutRefill(held.refills, id) }));
      void reload();
    },
    onAddendumSaved: reload,
  });
  return {
    // Nothing polls here, so what was read at the last visit may be hours old: it isn't shown meanwhile.
    read: { ...read, loading: read.loading || read.isRevalidating },
    refillCard: { ...desk.actions, showPatient: true, onOpenPatientChart: openPatientChart },
    sheets: desk.sheets,
  };
}
