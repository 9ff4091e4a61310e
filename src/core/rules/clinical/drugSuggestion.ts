/** What a form fills in for a chosen drug, by the form's own fields. */
export interface DrugSuggestion<Fields> {
  drug: string;
  texts: Partial<Fields>;
}

/**
 * The fields once a drug is named, typed or picked: what was suggested for another one goes with it, what the person
 * typed stays, and blanks are filled for this one. After a pick, `next` is what it suggests:
 *
 *     onChangeText={(name) => setFields(forDrug(fields, name, suggestion))}
 *     onSelect={(drug) => setFields(forDrug(fields, drug.name, suggestion, suggestionOf(drug)))}
 */
export function forDrug<Fields extends object>(
  fields: Fields,
  name: string,
  former: DrugSuggestion<Fields>,
  next = former,
): Fields {
  const own = Object.entries(former.texts).filter(([field, text]) => fields[field as keyof Fields] === text);
  const kept = { ...fields, ...Object.fromEntries(own.map(([field]) => [field, ''])) };
  const texts = isSameDrug(name, next.drug) ? Object.entries(next.texts) : [];
  return { ...kept, ...Object.fromEntries(texts.filter(([field]) => !kept[field as keyof Fields])) };
}

/** "Amoxicillin" for "Amoxicillin syrup", but neither "Amox", on the way to any drug, nor "Codeine" for "Dihydrocodeine". */
export function isSameDrug(name: string, drug: string): boolean {
  const [typed, known] = [name, drug].map((words) => words.toLowerCase().split(/\s+/).filter(Boolean));
  return !!typed?.length && typed.every((word) => known?.includes(word));
}
