/** What the side menu offers somebody: which entries, which sections are folded, and what a search finds. */
import { isAmong } from '@/core/rules/roles';
import { matchesSearch } from '@/core/rules/words';

import { SITE_ADMIN_ROLES } from '../facility-choice/financeCaps';
import {
  OWN_FACILITY,
  sectionsFor,
  type ProNavContext,
  type ProNavItem,
  type ProNavSection,
  type Role,
} from './proNavSections';

const PLATFORM = 'admin super_admin';
const ADMINS = [...SITE_ADMIN_ROLES, PLATFORM].join(' ');

/** Who may see an entry, whichever role's list holds it; any other entry is for everyone whose list does. */
const GATES: Record<string, string> = {
  '/support-tickets': `${ADMINS} doctor pharmacist platform_pharmacist support customer_service cs_admin it_admin cmo cto`,
  '/staff-permissions': ADMINS,
  '/admin/delegations': ADMINS,
  '/care-connect': `nurse midwife pharmacist pharmacy_admin medicine_store_attendant doctor care_home_nurse hospital_admin clinic_admin ${PLATFORM}`,
  '/delivery/live-map': ADMINS,
  '/lab/incoming': `lab_technician lab_admin receptionist ${PLATFORM}`,
  '/diagnostics': `${ADMINS} doctor nurse midwife pharmacist medicine_store_attendant lab_technician rad_technician`,
  '/imaging/catalog': `rad_admin ${PLATFORM}`,
  '/imaging/commissions': `rad_admin accountant ${PLATFORM}`,
  '/imaging/new-order': 'doctor rad_admin super_admin',
  '/imaging/signoff': `rad_admin rad_technician doctor ${PLATFORM}`,
  '/admin/follow-ups': `clinic_admin hospital_admin pharmacy_admin care_home_admin customer_service cs_admin support ${PLATFORM}`,
  [OWN_FACILITY]: ADMINS,
  '/facility/wallet': `${ADMINS} accountant`,
  '/facility/withdraw': `${ADMINS} accountant`,
  '/facility/credit-book': `${ADMINS} accountant`,
  '/facility/bank-accounts': ADMINS,
  '/training': 'medicine_store_attendant pharmacy_admin',
};

/** The central site's roles see what their like see elsewhere. */
const GATE_ROLES: Record<string, string> = { central_admin: 'admin', central_care_desk: 'customer_service' };

/** The menu of a routing role: an entry stands once, in the first section that has it, and no section is empty. */
export function getProNav(role: Role, context: ProNavContext = {}): ProNavSection[] {
  const gateRole = (role && GATE_ROLES[role]) ?? role;
  const seen = new Set<string>();
  const isOffered = ({ href }: ProNavItem) => {
    const gate = GATES[href];
    if (seen.has(href) || (gate && !isAmong(gateRole, gate))) return false;
    seen.add(href);
    return true;
  };

  const offered = sectionsFor(role, context)
    .map((section) => ({
      ...section,
      items: section.items
        .filter(isOffered)
        .map((one) => (one.href === OWN_FACILITY ? { ...one, href: `/facility/${context.facilityId}` as const } : one)),
    }))
    .filter(({ items }) => items.length > 0);

  // A menu never opens with everything folded.
  const isShut = offered.every((section) => section.defaultCollapsed);
  return isShut ? offered.map((section, index) => ({ ...section, defaultCollapsed: index > 0 })) : offered;
}

/** Whether an entry is where the person is. One with a query never is: a route's path has none. */
export function isProNavItemActive(href: string, pathname: string | null | undefined, { matchBasePath = false } = {}) {
  const [base = ''] = href.split('?');
  if (!pathname || (base !== href && !matchBasePath)) return false;
  return pathname.endsWith(base) || pathname.startsWith(`${base}/`);
}

interface Folding {
  pathname?: string | null;
  query?: string;
  /** By heading: what the person folded or opened. */
  overrides?: Readonly<Record<string, boolean>>;
}

export function isProNavSectionCollapsed(
  section: ProNavSection,
  { pathname, query, overrides = {} }: Folding,
): boolean {
  if (query?.trim()) return false;
  const override = overrides[section.heading];
  if (override !== undefined) return override;
  const isHere = section.items.some(({ href }) => isProNavItemActive(href, pathname, { matchBasePath: true }));
  return !isHere && section.defaultCollapsed;
}

export function filterProNavSections(sections: ProNavSection[], query: string): ProNavSection[] {
  if (!query.trim()) return sections;
  return sections
    .map((section) => ({
      ...section,
      items: section.items.filter(({ label, href }) => matchesSearch(query, label, section.heading, href)),
    }))
    .filter(({ items }) => items.length > 0);
}
