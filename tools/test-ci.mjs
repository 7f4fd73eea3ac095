// The tests as `.ci/run` has them: journeys that fail run once more after all others, when nothing else keeps the machine
// busy. Those that pass then are named as shaky, and the run passes.
import { createVitest, DefaultReporter } from 'vitest/node'

process.env.NODE_ENV ??= 'test'
process.env.VITEST = 'true'

/** Its closing summary counts all tests, and so waits for the second run. */
class Reporter extends DefaultReporter {
  reportTestSummary() {}
  close(files, errors, start) {
    this.start = start
    super.reportTestSummary(files, errors, 0)
  }
}

const reporter = new Reporter()
const vitest = await createVitest('test', { watch: false, reporters: [reporter] })
const { testModules, unhandledErrors } = await vitest.start(process.argv.slice(2))
const { start } = reporter
const files = new Map(testModules.map(({ id, task }) => [id, task]))
let errors = unhandledErrors

const failed = testModules
  .filter((file) => file.project.name === 'journeys' && !file.ok())
  .map((file) => ({ file, tests: isBroken(file) ? [] : [...file.children.allTests('failed')] }))

if (failed.length) {
  console.log('\n— journeys that failed, once more')
  const second = await vitest.runTestSpecifications(
    failed.map(({ file, tests }) => file.toTestSpecification(tests)),
  )
  const shaky = failed.flatMap(({ file, tests }) => takeSecond(file, tests))
  if (shaky.length) console.log(`\nShaky, passed only the second time:\n  ${shaky.join('\n  ')}`)

  const hasPassed = (path) =>
    failed.some(({ file }) => file.moduleId === path && files.get(file.id).result.state === 'pass')
  // A failed journey may leave such errors behind: they count no more than the journey itself.
  errors = errors.filter((error) => !hasPassed(error.VITEST_TEST_PATH)).concat(second.unhandledErrors)
  const isFine = !errors.length && [...files.values()].every(({ result }) => result?.state !== 'fail')
  process.exitCode = isFine ? 0 : 1
}
reporter.close([...files.values()], errors, start)
await vitest.close()
process.exit()

/** Where preparations have failed, the whole file has to run again. */
function isBroken(file) {
  return [file, ...file.children.allSuites()].some((suite) => suite.errors().length)
}

/** Puts the second results in the place of the first, and names what has passed now. */
function takeSecond(file, tests) {
  const { state } = vitest
  if (!tests.length) {
    files.set(file.id, state.idMap.get(file.id))
    return state.getReportedEntityById(file.id).ok() ? [file.relativeModuleId] : []
  }
  for (const { id, task } of tests) task.result = state.idMap.get(id).result
  settle(file.task)
  return tests.filter((test) => test.ok()).map((test) => `${file.relativeModuleId} > ${test.fullName}`)
}

/** A suite has failed as long as one of its tests has. */
function settle(suite) {
  for (const task of suite.tasks) if (task.type === 'suite') settle(task)
  if (suite.tasks.every(({ result }) => result?.state !== 'fail')) suite.result.state = 'pass'
}
