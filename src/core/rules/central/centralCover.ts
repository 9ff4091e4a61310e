/*
 * Explains a site's Central cover setting in sentences, checks the reason for turning cover off
 * and reads site types in varied spellings. Labels and defaults both go through normalizeSiteType,
 * so two spellings of one type get the same answer. Nothing is stored or sent here.
 */
import { inWords, labelOf } from '../words';

/** Whether the central site's doctors may treat a site's patients when its own aren't available. */
export interface CentralCoverSetting {
  siteType: string;
  enabled: boolean;
  defaultEnabled: boolean;
  /** "explicit" when a site admin chose, "agreement" when a contract does; else the site type's default holds. */
  source: string;
  /**
   * Quoted to the reader only when a site admin's choice turned cover off.
   */
  reason?: string | null;
}

export interface CentralCoverDescription {
  headline: string;
  why: string;
  defaultLine: string;
  effect: string;
}

/**
 * Compared with normalized types, so an entry must be in lower case with underscores.
 */
export const CENTRAL_COVER_DEFAULT_ON_TYPES = ['pharmacy', 'ppmv'];
export const CENTRAL_COVER_REASON_MIN = 3;
export const CENTRAL_COVER_REASON_MAX = 300;

/**
 * Looked up after spelling is normalized, so the keys need underscores and lower case. The values
 * are the names that the labels and the default list go by.
 */
const SITE_TYPE_ALIASES = {
  radiology: 'radiology_center',
  radiology_centre: 'radiology_center',
  lab: 'laboratory',
  practice: 'private_practice',
  independent_practice: 'private_practice',
};

const SITE_TYPE_LABELS = {
  ppmv: 'medicine store (PPMV)',
  radiology_center: 'radiology centre',
};

export function describeCentralCover(setting: CentralCoverSetting): CentralCoverDescription {
  const site = siteTypeLabel(setting.siteType);
  return {
    headline: setting.enabled ? 'Quenmara Central doctors can serve your patients' : 'Quenmara Central cover is off',
    why: whyCovered(setting, site),
    defaultLine: setting.defaultEnabled
      ? `A ${site} has Central cover on by default and can opt out.`
      : `A ${site} opts in to Central cover; it is off until you turn it on.`,
    effect: setting.enabled
      ? 'Central doctors can see and treat your site’s patients when your own doctors are not available. Turning it off stops that.'
      : 'Central doctors will not see or treat your site’s patients. Turn it on if you want cover when your own doctors are not available.',
  };
}

/**
 * The source picks the sentence, and a source that is neither an agreement nor explicit is
 * explained by the site type's default.
 */
function whyCovered({ source, enabled, defaultEnabled, reason }: CentralCoverSetting, site: string): string {
  if (source === 'agreement') return 'It is on because your site has a Quenmara cover agreement.';
  if (source === 'explicit') {
    if (enabled) return 'Your site admin turned this on.';
    return `Your site admin turned this off${reason ? `: "${reason}"` : '.'}`;
  }
  return defaultEnabled
    ? `It is on because it is the default for a ${site}.`
    : `It is off because a ${site} has to opt in.`;
}

/**
 * The trimmed text is what gets measured and returned, so callers should send the returned reason
 * and not the typed one. Lengths of exactly 3 and 300 pass; a missing text counts as empty and is
 * too short.
 */
export function validateCoverOffReason(
  text: string | null | undefined,
): { ok: true; reason: string } | { ok: false; error: string } {
  const reason = (text ?? '').trim();
  if (reason.length < CENTRAL_COVER_REASON_MIN) {
    return {
      ok: false,
      error: `Tell us briefly why you are turning it off (at least ${CENTRAL_COVER_REASON_MIN} characters).`,
    };
  }
  if (reason.length > CENTRAL_COVER_REASON_MAX) {
    return { ok: false, error: `Please keep the reason under ${CENTRAL_COVER_REASON_MAX} characters.` };
  }
  return { ok: true, reason };
}

/**
 * Spelling first, then aliases: "Radiology Centre" becomes radiology_centre and then
 * radiology_center. A type without an alias is returned in its normalized spelling, and null gives
 * an empty text.
 */
export function normalizeSiteType(siteType: unknown): string {
  const type = String(siteType ?? '')
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_');
  return labelOf(SITE_TYPE_ALIASES, type, type);
}

export const centralCoverDefaultFor = (siteType: unknown): boolean =>
  CENTRAL_COVER_DEFAULT_ON_TYPES.includes(normalizeSiteType(siteType));

export function siteTypeLabel(siteType: unknown): string {
  const type = normalizeSiteType(siteType);
  // A type without a label of its own is shown as its words, so eye_clinic reads "eye clinic"; an
  // empty type becomes "site", which keeps the sentences above whole.
  return labelOf(SITE_TYPE_LABELS, type, inWords(type) || 'site');
}
