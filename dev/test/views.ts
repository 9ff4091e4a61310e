import type { Place } from './places';

/**
 * What lies behind a screen's first view: its tabs, sheets and further steps. A line names who works, the address, and
 * what they do there: press the control of that name, or type into a field (`Label = text`).
 */
const WAYS = [
  // Shell and account
  'doctor /today > Open navigation menu',

  // Queue, records and practice

  // Consultation

  // Care station and patient identity

  // Pharmacy and delivery

  // Ward and care home

  // Laboratory and imaging

  // Facility

  // Central team

  // Specialty boards, messages and training
];

export function placeOf(way: string): Required<Place> {
  const [start = '', ...steps] = way.split(' > ');
  const [as = '', at = ''] = start.split(' ');
  return { as, at, steps };
}

export const VIEWS = WAYS.map(placeOf);
