import { text } from '@/core/base/readers';
import { QUENMARA_CENTRAL_SITE_ID } from '@/core/rules/central/centralHub';
import { labelOf, titleCase } from '@/core/rules/words';
import { PLATFORM_FACILITY } from '@/core/session/practitioner';

/** The laboratory that a deployment works with, as "its_id=Its Name". */
const [partnerId = '', partnerName = ''] = (process.env.EXPO_PUBLIC_PARTNER_LABORATORY ?? '').split('=');

const LABELS: Record<string, string> = {
  quenmara_laboratory: 'Quenmara Diagnostics Lab',
  quenmara_diagnostics_live: 'Quenmara Diagnostics Laboratory',
  [QUENMARA_CENTRAL_SITE_ID]: 'Quenmara Central',
  [PLATFORM_FACILITY]: 'Quenmara Platform',
  ...(partnerId && { [partnerId]: partnerName }),
};

const ID = /^[a-z0-9]+_[a-z0-9_]+$/;

/** What a facility is called: older accounts carry its id in place of the name, or nothing but the id. */
export function formatFacilityLabel(name: string | undefined, fallbackId?: string): string {
  const given = name?.trim() ?? '';
  if (given && !Object.hasOwn(LABELS, given) && !ID.test(given)) return given;
  const id = text(given, fallbackId)
    ?.trim()
    .replace(/^sbx__/, '');
  return id ? labelOf(LABELS, id, titleCase(id)) : '—';
}
