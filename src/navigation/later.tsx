import { type ComponentType, lazy, Suspense, useState } from 'react';
import { LoadingScreen } from 'src/components/LoadingScreen';
import { t } from 'src/foundation/i18n';

type Pages = typeof import('./pages');

let pages: Pages | undefined;

export async function readPages(): Promise<Pages> {
  pages ??= await import('./pages');
  return pages;
}

/** A component of what follows the first page. */
export function later<Props extends object>(
  choose: (pages: Pages) => ComponentType<Props>,
): ComponentType<Props> {
  const Awaited = lazy(async () => ({ default: choose(await readPages()) })) as ComponentType<Props>;
  return (props) => {
    // What has been read shows at once: a page that came later would miss that it has been focused.
    const [{ Page }] = useState(() => ({ Page: pages ? choose(pages) : Awaited }));
    return (
      <Suspense fallback={<LoadingScreen text={t('AppContainer.loading')} />}>
        <Page {...props} />
      </Suspense>
    );
  };
}
