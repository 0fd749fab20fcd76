/** A resident of the dormitory. */
export interface Resident {
  empName: string
  deptName: string
  deptNo: string
  roomNo: string
}

/** The fields of the daily health report, in the order in which they are sent. Dates are "2020.03.05". */
export const reportFields = [
  'id',
  'dept_name',
  'dept_no',
  'user_no',
  'user_name',
  'id_number',
  'phone',
  'in_z_detail_address',
  'if_renting_a_house',
  'if_to_region',
  'to_region_date',
  'if_with_region_person_touch',
  'touch_date',
  'touch_patient_person_kinsfolk',
  'touch_patient_date',
  'if_have_discomfort',
  'current_position',
  'health_condition',
  'symptom',
  'take_steps_now',
  'touch_latest_time_days',
  'return_z_date',
  'return_z_way',
  'vehicle_detail',
  'isolated_observation_point',
  'if_present_a_proof',
  'remark',
] as const
export type HealthReport = Record<(typeof reportFields)[number], string>
