export interface Agreement {
  sections: readonly { heading: string; text: string }[];
}

export const iosEulaData: Agreement = { sections: [{ heading: 'END USER LICENSE AGREEMENT', text: '' }] };
export const androidEulaData: Agreement = iosEulaData;
