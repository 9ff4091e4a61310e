/** An app on a device starts where its router says. */
export {};
