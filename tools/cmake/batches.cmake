# make_batches(RESULT SOURCE...): files that each include at most 12 of the sources, all of one folder. Compiling those
# instead reads the shared headers once a batch. What that asks of private names stands in ARCHITECTURE.md.
#
# CMake's own unity build writes absolute paths, with which a second checkout would find nothing in the compiler cache.
function(make_batches result)
    set(most 12)
    set(folders ${ARGN})
    list(TRANSFORM folders REPLACE "/[^/]*$" "")
    list(REMOVE_DUPLICATES folders)
    set(batches "")
    foreach(folder ${folders})
        set(sources ${ARGN})
        list(FILTER sources INCLUDE REGEX "^${folder}/[^/]*$")
        list(LENGTH sources count)
        math(EXPR parts "(${count} + ${most} - 1) / ${most}")
        foreach(part RANGE 1 ${parts})
            math(EXPR first "${count} * (${part} - 1) / ${parts}")
            math(EXPR length "${count} * ${part} / ${parts} - ${first}")
            list(SUBLIST sources ${first} ${length} lines)
            list(TRANSFORM lines REPLACE ".+" "#include \"\\0\"\n")
            string(JOIN "" content ${lines})
            set(batch ${CMAKE_BINARY_DIR}/batches/${folder}/${part}.cpp)
            file(CONFIGURE OUTPUT ${batch} CONTENT "${content}" @ONLY)    # untouched when it is the same
            list(APPEND batches ${batch})
        endforeach()
    endforeach()
    set(${result} ${batches} PARENT_SCOPE)
endfunction()
