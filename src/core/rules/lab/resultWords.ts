const RULED_OUT =
  /\b(neg(?:ative)?|(non-?\s?|not )reactive|(?<!(above|below|not) )normal|not detected|undetected|undetectable)\b|(?<!\w)-ve\b/gi;
/** "No malaria parasites detected" or "below detection limit", but not "No growth but AFB detected". */
const NONE_DETECTED = /\bno(ne)?( (?!(but|and)\b)[\w/-]+){0,4} detected\b|\bbelow (the )?(limit of )?detect\w+/gi;

/** What a result says in words. "HIV negative, syphilis reactive" has found something; "Yellow, clear" says neither. */
export function verdictOf(result: string): 'found' | 'ruled out' | undefined {
  const rest = result.replace(RULED_OUT, '').replace(NONE_DETECTED, '');
  if (/\b(pos(?:itive)?|reactive|detected|high|low|abnormal|above|below|raised)\b|\+/i.test(rest)) return 'found';
  // What stands beside a negative, such as the test's name, may be a finding of its own: only the reader can tell.
  return rest === result || /[,;]/.test(rest.replace(/^[\s,;]+|[\s,;]+$/g, '')) ? undefined : 'ruled out';
}
