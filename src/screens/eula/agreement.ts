/**
 * Builds the text of the licence agreement for iOS and for Android from one shared list of
 * sections. A paragraph in that list is either a string for both platforms or an object with a
 * text per platform. For each platform the matching texts are picked, the missing ones dropped,
 * and the rest joined into a single string per section, which gives the shape declared here. Both
 * agreements are built once, when the module loads, and the screen then chooses one of them.
 * Wording is therefore changed in the list, never in the results.
 */
export interface Agreement {
  /**
   * The order of the entries is the order on the page. Each heading is also the React key of its
   * section in `EulaPageView`, so two sections must not share one. `text` holds all paragraphs of
   * the section in one string: a blank line separates paragraphs, while a single line break, as in
   * the bulleted list under RESTRICTIONS, belongs to the paragraph itself. `readonly` stops
   * callers from adding, removing or replacing entries at compile time only; it does not cover the
   * two strings inside an entry, and nothing is frozen at run time.
   */
  sections: readonly { heading: string; text: string }[];
}

/**
 * These names are both the keys of a platform-specific paragraph and the argument of
 * `agreementFor`, which looks the text up by them. A misspelt key in the list fails to compile,
 * but a key that is left out does not, because both are optional. A third name would compile
 * without any change to the list, yet each paragraph written as an object would be absent for it
 * until it got a text of its own. TERM AND TERMINATION, for instance, consists of such objects
 * alone, so that platform would show its heading above an empty text.
 */
type PlatformName = 'ios' | 'android';

/** The app stores' terms differ, so a paragraph may have a text per platform, or exist on only one. */
type Paragraph = string | { [platform in PlatformName]?: string };

/**
 * Use a plain string where the wording is the same, an object with both keys where it differs, and
 * an object with one key where the paragraph concerns one platform. The first section has all
 * three kinds, so it yields three paragraphs on iOS and two on Android. The texts are displayed as
 * they stand: bullets and line breaks are ordinary characters, and nothing here goes through `t`.
 * The opening paragraph quotes the button labels, which the view takes from the translations, so a
 * new label has to be changed in both places. Statements about keys and collected data must
 * likewise follow what the app does.
 */
const sections: { heading: string; paragraphs: Paragraph[] }[] = [
  {
    heading: 'END USER LICENSE AGREEMENT',
    paragraphs: [
      {
        ios: 'This End User License Agreement (the “Agreement”) is between you and Velkor and governs your use of the KYR Mobile app for iOS (the “App”). Please read it carefully. By tapping “I Agree”, or by installing or using the App, you accept this Agreement. If you do not accept it, tap “Disagree” and do not use the App.',
        android:
          'This End User License Agreement (the “Agreement”) is between you and Velkor and governs your use of the KYR Mobile app for Android (the “App”). Please read it carefully. By tapping “I Agree”, or by installing or using the App, you accept this Agreement. If you do not accept it, tap “Disagree” and do not use the App.',
      },
      'If you use the App on behalf of a company or another organization, you confirm that you are authorized to accept this Agreement for it, and “you” means both you and that organization.',
      {
        ios: 'This Agreement is concluded between you and Velkor only, and not with Apple Inc. or its subsidiaries (“Apple”). Velkor, not Apple, is solely responsible for the App and its content. Where this Agreement is less restrictive than the usage rules of the App Store, or conflicts with them, the usage rules apply.',
      },
    ],
  },
  {
    heading: 'DEFINITIONS',
    paragraphs: [
      '“Velkor” means the Velkor company that provides the Cloud Services to you under your Services Agreement or, where there is none, the Velkor company that publishes the App.',
      '“Cloud Services” means the KYR cloud platform and the services on it that can be reached with the App.',
      '“Services Agreement” means the agreement under which you, or the organization that gave you your account, ordered the Cloud Services.',
      '“Device” means a phone or tablet that you own or control and on which the App is installed.',
      '“Credentials” means the user names, passwords, tokens, API keys and other means by which you prove to the Cloud Services who you are.',
    ],
  },
  {
    heading: 'LICENSE GRANT',
    paragraphs: [
      {
        ios: 'Subject to this Agreement, Velkor grants you a personal, limited, non-exclusive, non-transferable and revocable license, without the right to sublicense, to install the App on any Apple-branded Device that you own or control and to use it there, as the usage rules of the App Store permit, for the sole purpose of reaching and managing your own use of the Cloud Services.',
        android:
          'Subject to this Agreement, Velkor grants you a personal, limited, non-exclusive, non-transferable and revocable license, without the right to sublicense, to install the App on any Android Device that you own or control and to use it there for the sole purpose of reaching and managing your own use of the Cloud Services.',
      },
      {
        ios: 'The App may also be reached and used by other accounts that are associated with the purchaser through Family Sharing or volume purchasing, provided that each of these users has accepted this Agreement.',
      },
      'The App is licensed, not sold. All rights that are not expressly granted to you here remain with Velkor and its licensors.',
    ],
  },
  {
    heading: 'RESTRICTIONS',
    paragraphs: [
      'You may not, and may not allow anyone else to:\n• copy, modify, translate or create derivative works of the App, except as far as mandatory law permits it;\n• reverse engineer, decompile or disassemble the App, except as far as mandatory law permits it, for example to achieve interoperability;\n• rent, lease, lend, sell, sublicense or distribute the App, or make it available to others over a network;\n• remove or alter any notice of copyright, trademark or other proprietary rights;\n• work around any technical measure that protects the App, the Cloud Services or the data of other customers;\n• use the App to reach accounts or data that you are not authorized to reach;\n• use the App in a way that breaks the law, infringes the rights of others, or disturbs the operation of the Cloud Services.',
    ],
  },
  {
    heading: 'YOUR ACCOUNT AND CREDENTIALS',
    paragraphs: [
      'You need an account for the Cloud Services to use the App. What you can see and do in the App follows from the permissions that the administrator of your tenancy has given you. Actions that you confirm in the App, such as stopping or deleting a resource, take effect at once, may be irreversible, and count as your own.',
      {
        ios: 'If you switch on automatic sign-in, the App creates an API key for your user, registers its public half with the Cloud Services, and keeps the private half in the keychain of your Device. Anyone who can unlock your Device can then use the App in your name. Protect your Device with a passcode, Face ID or Touch ID, do not use the App on a Device whose built-in protections have been removed (“jailbroken”), and delete the key in the Cloud Services without delay if your Device is lost, stolen or passed on.',
        android:
          'If you switch on automatic sign-in, the App creates an API key for your user, registers its public half with the Cloud Services, and keeps the private half encrypted in the secure storage of your Device. Anyone who can unlock your Device can then use the App in your name. Protect your Device with a PIN, a password or your fingerprint, do not use the App on a Device whose built-in protections have been removed (“rooted”), and delete the key in the Cloud Services without delay if your Device is lost, stolen or passed on.',
      },
      'You are responsible for keeping your Credentials confidential and for everything that is done with them.',
    ],
  },
  {
    heading: 'CLOUD SERVICES',
    paragraphs: [
      'This Agreement covers the App only. Your use of the Cloud Services, including the charges for them, the handling of your content, service levels and support, is governed by your Services Agreement. The App does not change that agreement. If the two conflict with regard to the Cloud Services, your Services Agreement applies.',
      'The App shows a selection of what the Cloud Services offer. Figures such as costs, usage, limits, metrics and the state of alarms are provided for your information, may be delayed, and are not binding for billing. Do not rely on the App alone to monitor systems whose failure could cause harm.',
      'You need a connection to the internet to use the App. Your network operator may charge you for the data that the App transfers.',
    ],
  },
  {
    heading: 'PRIVACY AND DATA COLLECTION',
    paragraphs: [
      'To run and improve the App, Velkor collects technical data about its use: which pages are opened, how long they take to load, errors that occur, the version of the App, the model and operating system of your Device, a random number that identifies the installation, and the identifiers of your tenancy and user. The App does not collect your passwords, your private keys or the content that you keep in the Cloud Services for this purpose.',
      'Velkor handles personal data as described in the Velkor Privacy Policy, which you can open from the About page of the App. Personal data that is part of your content in the Cloud Services is handled as agreed in your Services Agreement.',
    ],
  },
  {
    heading: 'UPDATES, MAINTENANCE AND SUPPORT',
    paragraphs: [
      {
        ios: 'Velkor may change the App, publish updates for it, or stop offering it, at any time. An update may be needed to go on using the App; versions that are no longer supported may refuse to start. Updates are part of the App and subject to this Agreement unless they come with terms of their own.',
        android:
          'Velkor may change the App, publish updates for it, or stop offering it, at any time. An update may be needed to go on using the App; versions that are no longer supported may refuse to start. Updates are part of the App and subject to this Agreement unless they come with terms of their own. Depending on the settings of your Device, updates may be installed without asking you again.',
      },
      {
        ios: 'Velkor is solely responsible for any maintenance and support of the App, as far as this Agreement or applicable law requires it. You acknowledge that Apple has no obligation whatsoever to furnish any maintenance and support services for the App. The Support entry of the App’s menu tells you how to reach Velkor with questions, complaints or claims.',
        android:
          'The Support entry of the App’s menu tells you how to reach Velkor with questions, complaints or claims.',
      },
    ],
  },
  {
    heading: 'OWNERSHIP AND FEEDBACK',
    paragraphs: [
      'Velkor and its licensors own the App, its documentation and all intellectual property rights in them. The names, logos and other marks of Velkor may not be used without its prior written consent. Nothing in this Agreement transfers any of these rights to you, and nothing in it gives Velkor any right to your content in the Cloud Services.',
      'If you send Velkor suggestions about the App, Velkor may use them without restriction, without naming you and without owing you anything for them. Please do not send suggestions that you consider confidential.',
    ],
  },
  {
    heading: 'THIRD-PARTY TERMS AND OPEN SOURCE SOFTWARE',
    paragraphs: [
      'The App contains software of third parties, including open source software, that is licensed to you under the terms of its own licenses. Where these terms give you more rights than this Agreement, they apply to that software.',
      {
        ios: 'When you use the App, you must also comply with the terms that third parties have agreed with you, for example those of your network operator. Links in the App lead to web sites for whose content their operators alone are responsible.',
        android:
          'When you use the App, you must also comply with the terms that third parties have agreed with you, for example those of your network operator and those of the store from which you obtained the App. Links in the App lead to web sites for whose content their operators alone are responsible.',
      },
      {
        ios: 'If a third party claims that the App, or your possession and use of it, infringes its intellectual property rights, Velkor, not Apple, is solely responsible for the investigation, defense, settlement and discharge of the claim, as far as this Agreement requires it.',
      },
    ],
  },
  {
    heading: 'DISCLAIMER OF WARRANTIES',
    paragraphs: [
      'THE APP IS PROVIDED “AS IS” AND “AS AVAILABLE”, WITHOUT WARRANTY OF ANY KIND. AS FAR AS THE LAW PERMITS IT, VELKOR DISCLAIMS ALL WARRANTIES, EXPRESS OR IMPLIED, INCLUDING THOSE OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE, ACCURACY AND NON-INFRINGEMENT. VELKOR DOES NOT WARRANT THAT THE APP WILL WORK WITHOUT INTERRUPTION OR ERROR, OR THAT WHAT IT SHOWS IS COMPLETE AND UP TO DATE.',
      {
        ios: 'If the App fails to conform to a warranty that cannot be disclaimed, you may notify Apple, and Apple will refund the purchase price of the App, if you paid any. To the maximum extent permitted by law, Apple has no other warranty obligation whatsoever with respect to the App; any other claims, losses, liabilities, damages, costs or expenses that follow from a failure to conform to a warranty are the sole responsibility of Velkor.',
        android:
          'Android Devices differ widely. Velkor does not warrant that the App works on every Device, with every version of the operating system, or with every change that the maker of your Device has made to it.',
      },
      {
        ios: 'Velkor, not Apple, is responsible for addressing any claims of yours or of a third party that relate to the App or to your possession and use of it, including product liability claims, claims that the App fails to conform to a legal or regulatory requirement, and claims under consumer protection, privacy or similar legislation.',
      },
    ],
  },
  {
    heading: 'LIMITATION OF LIABILITY',
    paragraphs: [
      'AS FAR AS THE LAW PERMITS IT, VELKOR IS NOT LIABLE FOR INDIRECT, INCIDENTAL, SPECIAL, PUNITIVE OR CONSEQUENTIAL DAMAGES, NOR FOR LOSS OF PROFITS, REVENUE, DATA OR GOODWILL, THAT ARISE FROM THE APP OR FROM THIS AGREEMENT, WHATEVER THE LEGAL GROUND AND EVEN IF VELKOR HAS BEEN ADVISED OF THE POSSIBILITY OF SUCH DAMAGES. VELKOR’S TOTAL LIABILITY UNDER THIS AGREEMENT DOES NOT EXCEED THE AMOUNT THAT YOU PAID FOR THE APP OR FIFTY US DOLLARS (US$ 50), WHICHEVER IS GREATER.',
      'Nothing in this Agreement excludes or limits liability that cannot be excluded or limited by law, such as liability for intent, for gross negligence, or for death and personal injury. Liability in connection with the Cloud Services is governed by your Services Agreement.',
    ],
  },
  {
    heading: 'EXPORT AND LEGAL COMPLIANCE',
    paragraphs: [
      'The export laws of the United States and other countries apply to the App. You agree to comply with them, and not to export, re-export or transfer the App, or data obtained with it, in violation of these laws.',
      'You represent and warrant that you are not located in a country that is subject to a U.S. Government embargo or that has been designated by the U.S. Government as a “terrorist supporting” country, and that you are not listed on any U.S. Government list of prohibited or restricted parties.',
      'The App uses encryption. In some countries its import or use may be restricted, and it is for you to find out whether that is the case where you are.',
    ],
  },
  {
    heading: 'TERM AND TERMINATION',
    paragraphs: [
      {
        ios: 'This Agreement applies from the moment at which you accept it until it is terminated. You may terminate it at any time by signing out of all accounts in the App and deleting the App from your Devices. It terminates by itself, without notice, when you breach it or when your right to use the Cloud Services ends.',
        android:
          'This Agreement applies from the moment at which you accept it until it is terminated. You may terminate it at any time by signing out of all accounts in the App and uninstalling the App from your Devices. It terminates by itself, without notice, when you breach it or when your right to use the Cloud Services ends.',
      },
      {
        ios: 'After termination you must stop using the App and delete it. Entries in the keychain of your Device can outlast the App: sign out before you delete it, so that your saved Credentials are deleted too. Those provisions that by their nature are meant to continue, such as those on ownership, warranties and liability, survive termination.',
        android:
          'After termination you must stop using the App and uninstall it. Sign out before you do so: uninstalling removes your saved Credentials from the Device, but not the API keys that are registered for them in the Cloud Services. Those provisions that by their nature are meant to continue, such as those on ownership, warranties and liability, survive termination.',
      },
    ],
  },
  {
    heading: 'GENERAL PROVISIONS',
    paragraphs: [
      'This Agreement is governed by the law, and subject to the courts, that your Services Agreement names. Where there is none, the law and the courts of the place where the Velkor company that publishes the App has its seat apply. Mandatory rights that you have as a consumer remain unaffected.',
      'If a provision of this Agreement is invalid, the others remain in effect. If Velkor does not enforce a right at once, it does not waive it. You may not assign this Agreement without Velkor’s consent. Velkor may change this Agreement for future versions of the App, and will then ask you to accept it again where the law requires it.',
      {
        ios: 'You and Velkor acknowledge and agree that Apple and its subsidiaries are third-party beneficiaries of this Agreement and that, once you have accepted it, Apple has the right, and is deemed to have accepted the right, to enforce it against you.',
      },
    ],
  },
];

/**
 * A string is taken as it is; an object is indexed by the platform and gives undefined when it has
 * no text for it. The filter must run before the join, which would turn undefined into an empty
 * string and leave a double gap. LICENSE GRANT on Android starts as text, undefined, text:
 * filtered, it has one blank line between its two paragraphs; unfiltered, it would have four line
 * breaks in a row. Only paragraphs are filtered, not sections, so a section without any text for a
 * platform would still appear with its heading.
 */
const agreementFor = (platform: PlatformName): Agreement => ({
  sections: sections.map(({ heading, paragraphs }) => ({
    heading,
    text: paragraphs
      .map((paragraph) => (typeof paragraph === 'string' ? paragraph : paragraph[platform]))
      .filter(Boolean)
      .join('\n\n'),
  })),
});

/**
 * This call runs while the module loads, so it has to stay below `sections` and `agreementFor`:
 * both are constants, and using them earlier would throw a ReferenceError. The result is one
 * object shared by everything that imports it, so its identity is stable from render to render,
 * and a change made to it would be seen everywhere. It contains each paragraph of the list, since
 * at present none is written for Android alone. GENERAL PROVISIONS, for example, has three
 * paragraphs here and two in the Android agreement.
 */
export const iosEulaData = agreementFor('ios');
/**
 * `EulaPageScreen` compares the platform with iOS only, so this agreement also serves as the
 * fallback for anything else. It has the same headings in the same order as the iOS one but five
 * paragraphs fewer, namely those with just an `ios` text, which are left out without any notice.
 * To give one of them an Android counterpart, add the second key to the same object, so that both
 * texts keep the same place in their section. A heading cannot differ between the platforms,
 * because it is a plain string in the list and is copied unchanged.
 */
export const androidEulaData = agreementFor('android');
