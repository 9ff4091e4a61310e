/*
 * Joins the route tables of the specialist services into one area; they are spread in order, so if
 * two tables held the same method and path, the later would silently replace the earlier.
 */
import type { Area } from '../api';
import { bloodBankHandlers } from './specialty/bloodBank';
import { dialysisHandlers } from './specialty/dialysis';
import { governanceHandlers } from './specialty/governance';
import { maternityHandlers } from './specialty/maternity';
import { monitoringHandlers } from './specialty/monitoring';
import { mortuaryHandlers } from './specialty/mortuary';
import { theatreHandlers } from './specialty/theatre';

export const specialtyArea: Area = {
  ...bloodBankHandlers,
  ...dialysisHandlers,
  ...governanceHandlers,
  ...maternityHandlers,
  ...monitoringHandlers,
  ...mortuaryHandlers,
  ...theatreHandlers,
};
