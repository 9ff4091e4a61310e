/*
 * Reads and writes a facility's blood bank records: units, registers, cold chain readings, orders
 * and the bedside check. Each address starts from the facility's identifier, and bodies go out as
 * given, with no checks here.
 */
import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface ColdChainReading {
  equipmentId: string;
  temperatureC: number;
  recordedAt: string;
  note?: string;
}

export const bloodBankApi = {
  units: (facilityId: Id, query?: Query) => apiClient.get(path`/blood-bank/${facilityId}/units`, query),
  unit: (facilityId: Id, unitId: Id) => apiClient.get(path`/blood-bank/${facilityId}/units/${unitId}`),
  // The register's name is a segment of the path, so it must be one the server knows.
  register: (facilityId: Id, name: string, query?: Query) =>
    apiClient.get(path`/blood-bank/${facilityId}/registers/${name}`, query),
  coldChain: (facilityId: Id, query?: Query) => apiClient.get(path`/blood-bank/${facilityId}/cold-chain`, query),
  // Posts to the same address that coldChain reads.
  logColdChain: (facilityId: Id, reading: ColdChainReading) =>
    apiClient.post(path`/blood-bank/${facilityId}/cold-chain`, reading),
  order: (facilityId: Id, orderId: Id) => apiClient.get(path`/blood-bank/${facilityId}/orders/${orderId}`),
  createOrder: (facilityId: Id, order: object) => apiClient.post(path`/blood-bank/${facilityId}/orders`, order),
  /** The last look before blood runs: the right unit for the right patient. */
  bedsideVerify: (facilityId: Id, transfusionId: Id, check: object) =>
    apiClient.post(path`/blood-bank/${facilityId}/transfusions/${transfusionId}/bedside-verify`, check),
};
