import type { Area, Handler } from './api';
import { accountsArea } from './areas/accounts';
import { agreementArea } from './areas/agreement';
import { careStationArea } from './areas/careStation';
import { centralArea } from './areas/central';
import { consultArea } from './areas/consult';
import { deliveryArea } from './areas/delivery';
import { directoryArea } from './areas/directory';
import { entryArea } from './areas/entry';
import { facilityArea } from './areas/facility';
import { homeArea } from './areas/home';
import { inpatientArea } from './areas/inpatient';
import { labArea } from './areas/lab';
import { messagingArea } from './areas/messaging';
import { outsideArea } from './areas/outside';
import { patientIdentityArea } from './areas/patientIdentity';
import { pharmacyArea } from './areas/pharmacy';
import { practiceArea } from './areas/practice';
import { queueArea } from './areas/queue';
import { radiologyArea } from './areas/radiology';
import { recordsArea } from './areas/records';
import { recoveryArea } from './areas/recovery';
import { secondFactorArea } from './areas/secondFactor';
import { securityArea } from './areas/security';
import { specialtyArea } from './areas/specialty';
import { staffArea } from './areas/staff';
import { trainingArea } from './areas/training';

export const AREAS: Area[] = [
  accountsArea,
  agreementArea,
  careStationArea,
  centralArea,
  consultArea,
  deliveryArea,
  directoryArea,
  entryArea,
  facilityArea,
  homeArea,
  inpatientArea,
  labArea,
  messagingArea,
  outsideArea,
  patientIdentityArea,
  pharmacyArea,
  practiceArea,
  queueArea,
  radiologyArea,
  recordsArea,
  recoveryArea,
  secondFactorArea,
  securityArea,
  specialtyArea,
  staffArea,
  trainingArea,
];

export interface Route {
  method: string;
  match: (path: string) => Record<string, string> | undefined;
  handler: Handler;
}

export function route(where: string, handler: Handler): Route {
  const [method = '', path = ''] = where.split(' ');
  const pattern = new RegExp(`^${path.replace(/:(\w+)/g, '(?<$1>[^/]+)').replace('*', '.*')}$`);
  const match = (asked: string) => {
    const found = pattern.exec(asked);
    if (!found) return undefined;
    return Object.fromEntries(
      Object.entries(found.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
    );
  };
  return { method, match, handler };
}

const placeholders = (where: string) => where.split(/[:*]/).length;

/** A name wins over a placeholder: "/deliveries/live" is no delivery. */
export const ROUTES: Route[] = AREAS.flatMap((area) => Object.entries(area))
  .sort(([one], [other]) => placeholders(one) - placeholders(other))
  .map(([where, handler]) => route(where, handler));
