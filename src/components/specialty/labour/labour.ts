import { maternityApi } from '@/core/api/endpoints/maternity';
import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

import { whoIs } from '../board/references';

export interface LabourEpisode {
  /** Empty when it has none. */
  id: string;
  name: string;
  status?: string;
  onsetAt?: number;
  stageSince?: number;
  parity?: number;
  isMultiple: boolean;
  chartKind?: string;
  /** Observations need an open chart. */
  hasChart: boolean;
  isEscalated: boolean;
}

export interface LabourSheetProps {
  episode: LabourEpisode;
  refresh: () => unknown;
  onClose: () => void;
}

export const NO_LABOUR_ID = 'This labour record has no identifier the server can act on.';

/** Those who are still in labour here. */
export const loadLabours = async (facilityId: string): Promise<LabourEpisode[]> =>
  rowsOf(await maternityApi.labour(facilityId), readEpisode).filter(
    ({ status }) => status !== 'completed' && status !== 'referred',
  );

const readEpisode = (episode: Loose): LabourEpisode => ({
  id: firstStr(episode.labourId, episode.id) ?? '',
  name: whoIs(firstStr(episode.patientName, episode.womanName), episode.patientId),
  status: firstStr(episode.status),
  onsetAt: timeOf(episode.onsetAt),
  stageSince: timeOf(fieldsOf(listOf(episode.stageTransitions).at(-1)).at, episode.onsetAt),
  parity: figureOf(episode.parity),
  isMultiple: episode.multipleGestation === true,
  chartKind: episode.flowsheetKind === 'lcg' ? 'WHO LCG' : firstStr(episode.flowsheetKind) && 'Partograph',
  hasChart: !!episode.flowsheetId,
  isEscalated: !!episode.invokedPlatformDoctor,
});
