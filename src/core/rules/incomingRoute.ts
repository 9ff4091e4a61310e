import {
  parseSafeQuenmaraLink,
  sanitizeMobileRedirect,
  sanitizeNextTarget,
  sanitizeUrlTextParam,
  sanitizeUrlToken,
} from './links';

/** The platform's apps, which share these links: for staff, for patients, and for the shop counter. */
export type AppKind = 'pro' | 'patient' | 'counter';

interface Row {
  /** Paths in lower case; one that ends in "/" stands for whatever lies below it. */
  paths: string[];
  /** The route, or nothing when the link turns out to be unfit. `rest` is what follows the prefix. */
  open: (link: Link, rest: string) => string | null;
}

/** The route inside an app that a link from outside leads to: a known screen with checked parameters. */
export function resolveIncomingAppRoute(link: unknown, app: AppKind): string {
  const { scheme, fallback, rows } = APPS[app];
  if (typeof link !== 'string') return fallback;
  const text = link.trim();
  if (text === '' || text === '/') return '/';
  if ([`${scheme}://`, `${scheme}:///`].includes(text.toLowerCase())) return text;

  const safe = parseSafeQuenmaraLink(text, [scheme]);
  if (!safe) return fallback;
  const path = safe.path.toLowerCase();
  const leadsTo = (place: string) => (place.endsWith('/') ? path.startsWith(place) : path === place);
  const row = rows.find(({ paths }) => paths.some(leadsTo));
  const prefix = row?.paths.find(leadsTo) ?? '';
  const byScheme = text.toLowerCase().startsWith(`${scheme}://`);
  return row?.open({ ...readParams(safe.searchParams), byScheme }, safe.path.slice(prefix.length)) ?? fallback;
}

type LinkParams = ReturnType<typeof readParams>;
type Link = LinkParams & { byScheme: boolean };

/** A parameter that fails its rule counts as absent. */
function readParams(query: URLSearchParams) {
  const token = (...names: string[]) => firstOf(names.map((name) => sanitizeUrlToken(query.get(name))));
  const words = (name: string, max: number) => sanitizeUrlTextParam(query.get(name), max);
  return {
    token: token('token'),
    handoffToken: token('handoffToken'),
    logout: token('logout'),
    activateToken: token('activateToken'),
    /** What activates an account, under its own name or as the link's only token. */
    activation: token('activateToken', 'token'),
    enrollmentToken: token('enrollmentToken', 'leadToken'),
    verifyEmailToken: token('verifyEmailToken'),
    invite: token('invite'),
    facilityId: token('facility', 'facilityId', 'ref'),
    code: token('code'),
    source: token('source'),
    type: token('type'),
    role: token('role'),
    facilityType: token('facilityType'),
    mode: token('mode'),
    channel: token('channel'),
    next: sanitizeNextTarget(query.get('next')),
    phone: words('phone', 40),
    email: words('email', 160),
    name: words('name', 120),
    siteName: words('siteName', 160),
    redirect: sanitizeMobileRedirect(query.get('redirect'), { disallowAuthRoutes: true }),
  };
}

const firstOf = (texts: (string | null)[]): string | null => texts.find((text) => text !== null) ?? null;

/** A route with those parameters that have a value, in the order given. */
export function buildRouteWithParams(route: string, params: Record<string, string | null | undefined>): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(params)) if (value) query.set(name, value);
  return [route, String(query)].filter(Boolean).join('?');
}

const pick = (link: Link, ...names: (keyof LinkParams)[]) =>
  Object.fromEntries(names.map((name) => [name, link[name]]));

const recovery = (link: Link) =>
  buildRouteWithParams('/(auth)/forgot-password', pick(link, 'mode', 'phone', 'email', 'source', 'channel'));

/** Activation and recovery, which every app has; without a token an activation link leads to recovery. */
const signIn = (activation: (link: Link) => Record<string, string | null>): Row[] => [
  {
    paths: ['/auth/activate', '/activate', '/(auth)/activate'],
    open: (link) =>
      link.activation
        ? buildRouteWithParams('/(auth)/activate', { token: link.activation, ...activation(link) })
        : recovery(link),
  },
  { paths: ['/auth/forgot-password', '/forgot-password', '/(auth)/forgot-password'], open: recovery },
];

const invitation = ({ source }: Link, rest: string) => {
  const invite = sanitizeUrlToken(rest);
  return invite && buildRouteWithParams('/continue', { invite, source });
};

/** A bare "/invite/…" is the patient app's, unless the link names this app by its scheme. */
const ownInvitation: Row = {
  paths: ['/invite/'],
  open: (link, rest) => (link.byScheme ? invitation(link, rest) : null),
};

const fromFacilityApproval = (link: Link): Link => ({ ...link, source: link.source ?? 'facility_approval' });

const proContinue = (link: Link) =>
  buildRouteWithParams('/continue', {
    token: link.activation,
    ...pick(link, 'handoffToken', 'logout', 'invite', 'enrollmentToken', 'verifyEmailToken', 'facilityId', 'role'),
    ...pick(link, 'facilityType', 'type', 'phone', 'email', 'name', 'siteName', 'source', 'next'),
  });

const counterContinue = (link: Link) =>
  buildRouteWithParams('/continue', {
    token: link.activation,
    ...pick(link, 'handoffToken', 'invite', 'enrollmentToken', 'facilityId', 'role', 'facilityType', 'type'),
    ...pick(link, 'phone', 'email', 'name', 'source', 'next'),
  });

const proJoin = (link: Link) =>
  buildRouteWithParams('/join', {
    ...pick(link, 'token', 'enrollmentToken', 'invite', 'type', 'role', 'facilityType', 'phone', 'email', 'name'),
    ...pick(link, 'siteName', 'source'),
  });

const withEnrollment = (link: Link): Link => ({ ...link, enrollmentToken: link.enrollmentToken ?? link.token });

const APPS: Record<AppKind, { scheme: string; fallback: string; rows: Row[] }> = {
  pro: {
    scheme: 'quenmara-pro',
    fallback: '/landing',
    rows: [
      { paths: ['/pro/invite/'], open: invitation },
      ownInvitation,
      { paths: ['/pro/continue', '/continue'], open: proContinue },
      { paths: ['/auth/facility-setup'], open: (link) => proContinue(fromFacilityApproval(link)) },
      {
        paths: ['/practice/join'],
        open: (link) => proJoin({ ...withEnrollment(link), type: link.type ?? 'private_practice' }),
      },
      { paths: ['/enrollment'], open: (link) => proJoin(withEnrollment(link)) },
      { paths: ['/join'], open: proJoin },
      {
        paths: ['/practice/verify-email'],
        open: ({ token, verifyEmailToken }) =>
          buildRouteWithParams('/continue', { verifyEmailToken: token ?? verifyEmailToken }),
      },
      // Where the payment page hands back: the router hears it too, and must leave the payer on the wallet.
      { paths: ['/facility/wallet'], open: () => '/facility/wallet' },
      { paths: ['/onboarding-info'], open: () => '/onboarding-info' },
      {
        paths: ['/register', '/(auth)/register', '/auth/register'],
        open: (link) =>
          buildRouteWithParams('/(auth)/register', {
            facilityType: link.facilityType ?? link.type,
            type: link.type ?? link.facilityType,
            ...pick(link, 'email', 'phone', 'name', 'siteName', 'source'),
          }),
      },
      ...signIn((link) => pick(link, 'facilityId', 'phone', 'email', 'source', 'next')),
    ],
  },
  counter: {
    scheme: 'quenmara-counter',
    fallback: '/(auth)/login',
    rows: [
      { paths: ['/counter/invite/'], open: invitation },
      ownInvitation,
      { paths: ['/counter/continue', '/continue'], open: counterContinue },
      { paths: ['/auth/facility-setup'], open: (link) => counterContinue(fromFacilityApproval(link)) },
      ...signIn((link) => pick(link, 'facilityId', 'phone', 'email', 'source')),
    ],
  },
  patient: {
    scheme: 'quenmara',
    fallback: '/',
    rows: [
      {
        paths: ['/p/'],
        open: (_link, rest) => {
          const token = sanitizeUrlToken(rest, 120);
          return token && `/practice-invite/${token}`;
        },
      },
      {
        paths: ['/invite/'],
        open: ({ facilityId, source }, rest) => {
          const invite = sanitizeUrlToken(rest);
          return invite && buildRouteWithParams('/join', { invite, facility: facilityId, source });
        },
      },
      ...signIn((link) => pick(link, 'phone', 'email', 'source')),
      {
        paths: ['/join', '/auth/register', '/(auth)/register', '/register'],
        open: (link) =>
          buildRouteWithParams('/join', {
            facility: link.facilityId,
            ...pick(link, 'code', 'token', 'handoffToken', 'activateToken', 'enrollmentToken', 'invite', 'phone'),
            ...pick(link, 'email', 'name', 'source', 'type', 'facilityType', 'redirect'),
          }),
      },
    ],
  },
};
