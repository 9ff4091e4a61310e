/** Who owes a balance that is left to the facility's credit book, and until when. */
export interface CreditTerms {
  customerName?: string;
  customerPhone?: string;
  dueDate?: string;
  waivePayLaterFee?: boolean;
}
