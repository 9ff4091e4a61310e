import { bloodBankApi } from '@/core/api/endpoints/bloodBank';
import type { Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export interface ColdChainLog {
  id: string;
  equipment: string;
  recordedAt?: number;
  celsius?: number;
  /** Only of a reading that the server finds out of range: the limits differ by component. */
  breach?: 'danger' | 'warning';
  note?: string;
}

export const loadColdChain = async (facilityId: string) => rowsOf(await bloodBankApi.coldChain(facilityId), readLog);

function readLog(log: Loose, place: number): ColdChainLog {
  const level = firstStr(log.breach, log.alertLevel)?.toLowerCase() ?? 'none';
  const isFlagged = log.breach === true || !['none', 'ok'].includes(level);
  return {
    id: firstStr(log.logId, log.id) ?? `log-${place}`,
    equipment: firstStr(log.equipmentId) ?? 'Storage device',
    recordedAt: timeOf(log.recordedAt),
    celsius: figureOf(log.temperatureC),
    breach: log.excursion === true || log.outOfRange === true ? 'danger' : isFlagged ? 'warning' : undefined,
    note: firstStr(log.note),
  };
}
