import { readdirSync } from 'node:fs';

/** Every screen of work, by an address that shows a seeded record, with somebody whose work it is. */
const WORK: Record<string, string[]> = {
  doctor: [
    '/today',
    '/queue',
    '/consults',
    '/patients',
    '/performance',
    '/schedule',
    '/rounds',
    '/inbox',
    '/care-team-inbox',
    '/alerts',
    '/rpm/enrol-1',
    '/consult/con-6',
    '/consult/con-6?tab=chat',
    '/consult/con-6?tab=orders',
    '/consult/con-8',
    '/video/con-6',
    '/patient-summary/con-6',
    '/patient/pat-1',
    '/patient/pat-1?consultationId=con-1',
    '/practice/onboarding',
    '/diagnostics',
    '/diagnostics/order?consultationId=con-6&facilityId=fac-1',
    '/notifications',
    '/notification-settings',
    '/profile',
    '/profile/security',
    '/profile/delete-account',
    '/staff-identity',
  ],
  nurse: [
    '/diagnostics',
    '/ward',
    '/vitals',
    '/walkins',
    '/walkin/con-9',
    '/consult/con-9',
    '/care-station',
    '/care-connect',
    '/emergency/con-1',
    '/admission/adm-1',
    '/care-plan/pat-1?resourceKind=admission&hospitalId=fac-1&admissionId=adm-1',
    '/shifts',
    '/messages',
    '/messages/chat-1',
    // Last, since nothing opens from a kiosk.
    '/care-station?mode=kiosk&sessionId=con-9&openTerminal=1',
  ],
  'hospital-receptionist': ['/schedule', '/patient-verify', '/patient-assist'],
  'practice-doctor': [
    '/practice',
    '/queue',
    '/practice/availability',
    '/practice/fees',
    '/practice/earnings',
    '/practice/panel',
    '/practice/invite',
    '/practice/patient/pat-16',
  ],
  'care-home-nurse': [
    '/vitals',
    '/residents',
    '/resident/pat-11',
    '/care-plan/pat-11?resourceKind=resident&careHomeId=fac-7&residentId=pat-11',
  ],
  pharmacist: ['/prescriptions', '/prescription/rx-3', '/scan', '/inventory'],
  'platform-pharmacist': ['/prescriptions', '/prescription/rx-5'],
  'pharmacy-admin': ['/deliveries', '/delivery/live-map', '/facility/credit-book', '/facility/stock-count'],
  'delivery-agent': ['/deliveries', '/active', '/history', '/delivery/del-4'],
  'medicine-store-attendant': ['/training', '/training/learn/enr-1', '/training/certificate/QT-2026-0417'],
  'lab-technician': ['/lab', '/lab/incoming'],
  'laboratory-receptionist': ['/lab'],
  'imaging-doctor': ['/imaging/img-4'],
  'rad-admin': [
    '/imaging',
    '/imaging/img-1',
    '/imaging/new-order',
    '/imaging/catalog',
    '/imaging/commissions',
    '/imaging/signoff',
  ],
  midwife: ['/maternity', '/labour', '/escalations'],
  'theatre-nurse': ['/theatre'],
  'dialysis-nurse': ['/dialysis'],
  'blood-bank-scientist': ['/blood-bank'],
  'surveillance-officer': ['/surveillance'],
  'quality-officer': ['/incidents'],
  'mortuary-attendant': ['/mortuary'],
  'hospital-admin': [
    '/care-station',
    '/facility-console',
    '/board',
    '/referral-marketplace',
    '/staff-permissions',
    '/facility/asset-status',
    '/facility/wallet',
    '/facility/withdraw',
    '/facility/bank-accounts',
    '/facility/fac-1',
    '/admin/delegations',
    '/shifts',
    '/hr',
  ],
  accountant: ['/finance', '/insurance', '/insurance/claim/claim-1'],
  'platform-accountant': ['/facility/wallet'],
  'hr-admin': ['/hr'],
  'it-admin': ['/it-ops'],
  'super-admin': [
    '/home',
    '/facilities',
    '/facility/fac-1',
    '/pulse',
    '/admin/attention',
    '/admin/broadcast',
    '/admin/follow-ups',
    '/admin/ops',
    '/admin/users',
  ],
  support: ['/support-tickets', '/referrals', '/escalations'],
  'central-doctor': ['/rounds'],
  'central-admin': ['/central', '/central-queue'],
  'central-customer-service': ['/care-desk'],
};

export interface Place {
  /** What tests call it by. */
  name: string;
  as: string;
  at: string;
  steps?: string[];
}

export const PLACES: Place[] = Object.entries(WORK).flatMap(([as, addresses]) =>
  addresses.map((at) => ({ name: `${as} ${at}`, as, at })),
);

/** The route files, without their ending; those with a placeholder last, since a name wins over one. */
export const ROUTES = readdirSync('src/routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx'))
  .map((file) => file.slice(0, -4))
  .sort((one, other) => Number(one.includes('[')) - Number(other.includes('[')));

/** The address that a route answers to. */
export const patternOf = (route: string): RegExp =>
  new RegExp(`^/${route.replace(/^\(\w+\)\/|\/index$/g, '').replace(/\[\w+\]/g, '[^/?]+')}(\\?|$)`);

export function routeOf(address: string): string {
  const route = ROUTES.find((one) => patternOf(one).test(address));
  if (!route) throw new Error(`No route answers to ${address}`);
  return route;
}
