export type TriageBand = 'emergency' | 'urgent' | 'routine';

/** The band that a server's word stands for. Some servers call an emergency "critical". */
export function triageBandOf(category: unknown): TriageBand {
  const word = typeof category === 'string' ? category.trim().toLowerCase() : '';
  if (word === 'emergency' || word === 'critical') return 'emergency';
  return word === 'urgent' ? word : 'routine';
}
