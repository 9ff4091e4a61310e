/*
 * Reads a hospital's wards and a ward's beds into the short records that a picker needs.
 */
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { text } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import { recordsOf } from './read';

export interface HospitalWard {
  id: string;
  name: string;
  /**
   * Null means that the number isn't known, which differs from 0, a full ward.
   */
  availableBeds: number | null;
}

export interface WardBed {
  id: string;
  label: string;
  type?: string;
  status?: string;
}

export const loadWards = async (hospitalId: string): Promise<HospitalWard[]> =>
  recordsOf(await inpatientApi.wards(hospitalId)).flatMap((ward) => {
    // A ward without an id is left out, as nothing could be requested for it.
    const id = firstStr(ward.wardId, ward.id);
    return id ? { id, name: text(ward.name) ?? id, availableBeds: finiteNumber(ward.availableBeds) } : [];
  });

export const loadBeds = async (hospitalId: string, wardId: string): Promise<WardBed[]> =>
  recordsOf(await inpatientApi.beds(hospitalId, wardId)).flatMap((bed) => {
    const id = firstStr(bed.bedId, bed.id);
    // Without a number the id stands in: a bed known only as B7 reads "Bed B7". A bed with no id
    // at all is dropped below.
    const label = `Bed ${firstStr(bed.number, bed.bedNumber, id)}`;
    return id ? { id, label, type: text(bed.type), status: text(bed.status) } : [];
  });
