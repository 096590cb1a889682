using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace online;

/// <summary>Keeps documents in one file, each whole or not at all.</summary>
internal sealed class DocumentStore(string path)
{
    // Between two requests the file is closed: she can copy it, and no second file belongs to it.
    private readonly string _connection = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString();
    private readonly Lock _access = new();

    /// <summary>The documents that are asked for, as JSON, the oldest first.</summary>
    public IReadOnlyList<string> Find(DocumentRequest asked)
    {
        lock (_access)
        {
            if (!File.Exists(path)) return [];
            using SqliteConnection file = Open();
            return [.. FindRows(file, asked).Select(static row => row.Json)];
        }
    }

    /// <summary>Returns the number of the new document.</summary>
    public long Insert(DocumentRequest asked)
    {
        if (asked.Document is null) throw new FormatException("There is no document to insert.");
        lock (_access)
        {
            using SqliteConnection file = Open();
            using SqliteCommand insert = Command(file, "INSERT INTO documents (database, collection, document) VALUES ($0, $1, $2) RETURNING id",
                asked.Database, asked.Collection, asked.Document.ToJsonString());
            return (long)insert.ExecuteScalar()!;
        }
    }

    /// <summary>Changes the first document that is asked for. False when there is none.</summary>
    public bool Update(DocumentRequest asked)
    {
        lock (_access)
        {
            if (!File.Exists(path)) return false;
            using SqliteConnection file = Open();
            if (FindRows(file, asked).FirstOrDefault() is not { } row) return false;

            DocumentPaths.Set(row.Document, asked.Changes, asked.Filter);
            using SqliteCommand update = Command(file, "UPDATE documents SET document = $0 WHERE id = $1", row.Document.ToJsonString(), row.Id);
            return update.ExecuteNonQuery() == 1;
        }
    }

    private SqliteConnection Open()
    {
        var file = new SqliteConnection(_connection);
        try
        {
            file.Open();
            using SqliteCommand prepare = Command(file, """
                PRAGMA synchronous = EXTRA;
                CREATE TABLE IF NOT EXISTS documents (id INTEGER PRIMARY KEY, database TEXT, collection TEXT, document TEXT);
                """);
            prepare.ExecuteNonQuery();
            return file;
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    private static IEnumerable<Row> FindRows(SqliteConnection file, DocumentRequest asked)
    {
        using SqliteCommand select = Command(file, "SELECT id, document FROM documents WHERE database = $0 AND collection = $1 ORDER BY id",
            asked.Database, asked.Collection);
        using SqliteDataReader rows = select.ExecuteReader();
        while (rows.Read())
        {
            string json = rows.GetString(1);
            var row = new Row(rows.GetInt64(0), json, JsonNode.Parse(json)!.AsObject());
            if (DocumentPaths.Matches(row.Document, asked.Filter)) yield return row;
        }
    }

    /// <summary>The text names the values $0, $1 and so on.</summary>
    private static SqliteCommand Command(SqliteConnection file, string sql, params ReadOnlySpan<object> values)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    private sealed record Row(long Id, string Json, JsonObject Document);
}
