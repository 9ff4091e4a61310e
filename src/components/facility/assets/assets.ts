/** A facility's equipment, and the work that keeps it running. */
import { procurementApi } from '@/core/api/endpoints/procurement';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { formatMinutes } from '@/core/rules/time';
import { dots, labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

const ASSET_STATUS_TONES = { active: 'success', in_repair: 'warning' } as const;
const WORK_ORDER_STATUS_TONES = {
  open: 'warning',
  in_progress: 'warning',
  completed: 'success',
  overdue: 'danger',
} as const;

const badgeOf = (tones: Record<string, StatusTone>, status: unknown) => ({
  label: wordOf(status).replace('_', ' '),
  tone: labelOf(tones, status, 'neutral' as const),
});

export type FacilityAsset = Awaited<ReturnType<typeof loadAssets>>[number];

export const loadAssets = async () =>
  rowsOf(await procurementApi.assets(), (asset, place) => ({
    id: wordOf(asset.assetId, place),
    name: wordOf(asset.name),
    tag: wordOf(asset.assetTag),
    serialNumber: wordOf(asset.serialNumber),
    model: wordOf(asset.model),
    category: wordOf(asset.category),
    status: wordOf(asset.status),
    badge: badgeOf(ASSET_STATUS_TONES, asset.status),
  }));

export const loadWorkOrders = async (assetId: string) =>
  rowsOf(await procurementApi.workOrders({ assetId }), (order) => {
    const downtime = figureOf(order.downtimeMinutes) ?? 0;
    return {
      id: wordOf(order.workOrderId),
      title: wordOf(order.title),
      caption: dots(wordOf(order.type), wordOf(order.priority), downtime > 0 && `downtime ${formatMinutes(downtime)}`),
      status: wordOf(order.status),
      badge: badgeOf(WORK_ORDER_STATUS_TONES, order.status),
    };
  });
