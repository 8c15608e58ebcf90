import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListAnnotationsRequest: { SortBy: 'timeCreated label' },
  ListRecordsRequest: { SortBy: 'timeCreated name' },
  SummarizeAnnotationAnalyticsRequest: { SortBy: 'count label updatedBy', AnnotationGroupBy: 'updatedBy label' },
  SummarizeRecordAnalyticsRequest: { RecordGroupBy: 'isLabeled annotationLabelContains', SortBy: 'count isLabeled' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DataLabelingRequests extends Rows {}

export const requests = defineRequests<DataLabelingRequests>(rows);
