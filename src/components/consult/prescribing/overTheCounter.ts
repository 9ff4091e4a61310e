const LISTED =
  /paracetamol|acetaminophen|ibuprofen|artemether|lumefantrine|\bors\b|oral rehydration( salts?)?|zinc|cetirizine|loratadine|multivitamins?|vitamin c|antacids?|folic acid|ferrous/g;

// What may stand beside a listed drug. "With codeine" is neither, and an unknown word is taken for a drug.
const ASIDE =
  /\b(sulphate|sulfate|gluconate|fumarate|tablets?|tabs?|capsules?|caps?|syrup|syr|suspension|sachets?|drops?|oral|with|and|plus|once|twice|daily|for|days?|weeks?|months?|after|each|loose|stool|m?c?g|ml)\b|[^a-z]/g;

/** Every drug of the name is on the list: an over-the-counter prescription skips the pharmacist's review. */
export function isOverTheCounter(name: string): boolean {
  const words = name.toLowerCase();
  return words.search(LISTED) >= 0 && !words.replace(LISTED, ' ').replace(ASIDE, '');
}
