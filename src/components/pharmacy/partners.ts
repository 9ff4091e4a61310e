import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import { fieldsOf, isRecord, listOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { dots, firstStr } from '@/core/rules/words';

export interface PartnerPharmacy {
  name: string;
  /** What tells the branches of one chain apart. */
  place: string;
  /** The central review routes by the pharmacy's own id, a transfer by its facility's. */
  routingId: string;
  transferId: string;
  /** A patent-medicine store, which may not dispense what is controlled. */
  isPpmv: boolean;
}

/** Whom a prescription may be routed to: what is controlled never goes to a patent-medicine store. */
export const eligibleFor = (rx: { isControlled: boolean }, partners: PartnerPharmacy[]): PartnerPharmacy[] =>
  partners.filter(({ isPpmv }) => !(isPpmv && rx.isControlled));

export type Partners = ReturnType<typeof usePartnerPharmacies>;

/** The directory of partner pharmacies, read when a sheet that offers them opens. */
export function usePartnerPharmacies() {
  const { data, error, loading, isRefreshing, reload } = useLoad('partners', loadPartnerPharmacies, {
    on: 'reload',
    fail: 'Could not load local pharmacies.',
  });
  const list = error ? [] : (data ?? []);
  return {
    list,
    loading: loading || isRefreshing,
    error: error?.message,
    load: () => void reload(),
    loadOnce: () => void (list.length || reload()),
  };
}

export const isPpmvId = (id: string): boolean => /ppmv/i.test(id);

async function loadPartnerPharmacies(): Promise<PartnerPharmacy[]> {
  const entries = listOf(await pharmacyExtraApi.pharmacies()).map(fieldsOf);
  return entries.flatMap(({ pharmacyId, facilityId, name, licenceClass, status, address, city, state }) => {
    const routingId = firstStr(pharmacyId, facilityId);
    // Choosing one without an id would mean "any pharmacy". One that isn't active takes no prescriptions.
    if (!routingId || (text(status) ?? 'active').toLowerCase() !== 'active') return [];
    const street = isRecord(address) ? firstStr(address.street) : firstStr(address);
    const { city: town = city, state: region = state } = fieldsOf(address);
    return {
      name: firstStr(name) ?? routingId,
      place: dots(street, firstStr(town), firstStr(region)),
      routingId,
      transferId: firstStr(facilityId) ?? routingId,
      isPpmv: licenceClass === 'ppmv' || isPpmvId(routingId),
    };
  });
}
