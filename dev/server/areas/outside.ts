/** The pages of others to which the app hands over, so that such a button leads somewhere here too. */
import { OWN_ORIGIN, StoredFile, type Area } from '../api';

const PAGES = {
  payment: 'Paid. Close this page to go back to the wallet.',
  courier: 'The courier has the order, and has yet to pick the parcel up.',
};

export const outsidePage = (name: keyof typeof PAGES): string => `${OWN_ORIGIN}/api/v1/outside/${name}`;

export const outsideArea: Area = Object.fromEntries(
  Object.entries(PAGES).map(([name, words]) => [
    `GET /outside/${name}`,
    () => new StoredFile('text/plain', Buffer.from(words)),
  ]),
);
