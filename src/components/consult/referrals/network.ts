import { facilitiesApi } from '@/core/api/endpoints/facilities';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { firstStr } from '@/core/rules/words';

export interface NetworkFacility {
  facilityId: string;
  name: string;
  type?: string;
  city?: string;
  state?: string;
}

export const NETWORK_TARGET_TYPES = [
  { value: 'laboratory', label: 'Diagnostic Lab', specialty: 'Diagnostic Laboratory' },
  { value: 'pharmacy', label: 'Pharmacy', specialty: 'Community Pharmacy' },
  { value: 'hospital', label: 'Hospital', specialty: 'General Medicine' },
  { value: 'clinic', label: 'Specialty Clinic', specialty: 'Cardiology' },
] as const;

export const REFERRAL_SPECIALTIES = [
  'Diagnostic Laboratory',
  'Community Pharmacy',
  'Obstetrics & Gynaecology',
  'Cardiology',
  'Paediatrics',
  'General Surgery',
  'Ophthalmology',
  'Internal Medicine',
];

export const REFERRAL_URGENCIES = [
  { value: 'routine', label: 'ROUTINE' },
  { value: 'urgent', label: 'URGENT' },
  { value: 'emergency', label: 'EMERGENCY' },
] as const;

export type ReferralUrgency = (typeof REFERRAL_URGENCIES)[number]['value'];

/** The network's facilities of a type that match a text. A failed search finds none: a referral can go without one. */
export function useNetworkFacilities(type: string, wanted: string, limit: number) {
  const q = wanted.trim() || undefined;
  const search = async () => {
    const answer = await facilitiesApi.search({ type, q, limit });
    return listOf(fieldsOf(answer).facilities).flatMap(readNetworkFacility);
  };
  const { data, loading } = useLoad(`${type} ${q ?? ''}`, search, { on: 'open' });
  return { facilities: data ?? [], isSearching: loading };
}

function readNetworkFacility(entry: unknown): NetworkFacility[] {
  const { facilityId, name, type, city, state } = fieldsOf(entry);
  const id = firstStr(facilityId);
  return id ? [{ facilityId: id, name: text(name) ?? id, type: text(type), city: text(city), state: text(state) }] : [];
}
