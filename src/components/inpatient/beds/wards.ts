import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { text } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export interface HospitalWard {
  id: string;
  name: string;
  availableBeds: number | null;
}

export interface WardBed {
  id: string;
  number?: string;
  bedNumber?: string;
  type?: string;
  status?: string;
}

export const loadWards = async (hospitalId: string): Promise<HospitalWard[]> =>
  recordsOf(await inpatientApi.wards(hospitalId)).flatMap((ward) => {
    const id = firstStr(ward.wardId, ward.id);
    return id ? { id, name: text(ward.name) ?? id, availableBeds: finiteNumber(ward.availableBeds) } : [];
  });

export const loadBeds = async (hospitalId: string, wardId: string): Promise<WardBed[]> =>
  recordsOf(await inpatientApi.beds(hospitalId, wardId)).flatMap((bed) => {
    const id = firstStr(bed.bedId, bed.id);
    const [number, bedNumber] = [firstStr(bed.number), firstStr(bed.bedNumber)];
    return id ? { id, number, bedNumber, type: text(bed.type), status: text(bed.status) } : [];
  });
