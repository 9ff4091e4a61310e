import type { Asked } from '../../api';
import { FACILITIES } from '../../people';

/** Only the hospital runs these services: everywhere else their lists are empty. */
export const atHospital = <Row>({ param }: Asked, rows: Row[]): Row[] =>
  param('facility') === FACILITIES.hospital.id ? rows : [];
