import { useEffect, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { t } from 'src/foundation/i18n';
import { Colors, PAGE_MARGIN, Spacing, styles, windowWidth } from 'src/foundation/theme';
import { pageOnMouseDrag } from 'src/platform/mousePaging';
import type { Resource } from '../records';
import { isIntermediateState } from '../status';
import { GraphInfoHeader } from './GraphInfoHeader';
import { type GraphSet, metricQuery } from './graphSets';
import { MetricGraph } from './MetricGraph';

/** From one graph to the next: a card between the page's margins, and the gap after it. */
const PAGE_WIDTH = windowWidth - 2 * PAGE_MARGIN + Spacing.s;

interface Props {
  graphSet: GraphSet;
  resource: Resource;
  region: string;
  /** When the resource was last fetched. */
  fetchedAt: number;
  /** Measured when the first graph has loaded. */
  pageMetric: string;
}

/** The metrics of a resource over the last hour, one graph in view at a time. */
export function GraphSection({ graphSet, resource, region, fetchedAt, pageMetric }: Props) {
  const [offset] = useState(() => new Animated.Value(0));
  const pager = useRef<ScrollView>(null);
  useEffect(() => pageOnMouseDrag(pager.current), []);
  return (
    <>
      <GraphInfoHeader />
      <ScrollView
        ref={pager}
        horizontal
        // Phones snap by the interval, browsers only by `pagingEnabled`.
        pagingEnabled
        snapToInterval={PAGE_WIDTH}
        snapToAlignment="start"
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => offset.setValue(nativeEvent.contentOffset.x)}
        tabIndex={0}
        style={local.pager}
        contentContainerStyle={local.graphs}
      >
        {graphSet.graphs.map((graph, index) => (
          <MetricGraph
            key={graph.metric}
            namespace={graphSet.namespace}
            query={metricQuery(graphSet, graph, resource)}
            compartmentId={resource.compartmentId ?? ''}
            regionId={region}
            fetchedAt={fetchedAt}
            isPolled={isIntermediateState(resource.lifecycleState)}
            bytes={graph.unit === 'bytes'}
            title={t(graph.title)}
            yAxisLabel={t(`ResourceDetails.${graph.unit}`)}
            pageMetric={index === 0 ? pageMetric : undefined}
          />
        ))}
      </ScrollView>
      <PageDots count={graphSet.graphs.length} dotPosition={Animated.divide(offset, PAGE_WIDTH)} />
    </>
  );
}

function PageDots({ count, dotPosition }: { count: number; dotPosition: Animated.AnimatedDivision<number> }) {
  return (
    <View style={styles.dotWrapper}>
      {Array.from({ length: count }, (_, index) => index).map((index) => {
        const backgroundColor = dotPosition.interpolate({
          inputRange: [index - 1, index, index + 1],
          outputRange: [Colors.white, Colors.darkGray3, Colors.white],
          extrapolate: 'clamp',
        });
        return <Animated.View key={index} style={[styles.dot, { backgroundColor }]} />;
      })}
    </View>
  );
}

const local = StyleSheet.create({
  pager: { marginHorizontal: PAGE_MARGIN },
  graphs: { gap: Spacing.s },
});
