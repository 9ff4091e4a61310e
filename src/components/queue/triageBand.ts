export type TriageBand = 'emergency' | 'urgent' | 'routine';

/** The band to draw for a server's word. "critical" is an emergency, which the kit's badge alone would call routine. */
export function triageBandOf(category: unknown): TriageBand {
  const word = typeof category === 'string' ? category.trim().toLowerCase() : '';
  if (word === 'emergency' || word === 'critical') return 'emergency';
  return word === 'urgent' ? word : 'routine';
}
