/** A browser lays out by the rules anyway. */
export {};
